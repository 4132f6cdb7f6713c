/** What whoever runs the server can put right himself. He reads the text, and not the way through the code. */
export class Mistake extends Error {}

/** SQLite's numbers for a file that is broken, or none of its own. */
const DAMAGED = new Set<unknown>([11, 26]);

/** Runs a command. A mistake ends it with its text alone. */
export async function command(work: () => unknown): Promise<void> {
  try {
    await work();
  } catch (error) {
    console.error(explain(error));
    process.exit(1);
  }
}

/** What the system refuses names the file itself. */
function explain(error: unknown): unknown {
  if (!(error instanceof Error)) return error;
  const isDamaged = 'errcode' in error && DAMAGED.has(error.errcode);
  if (isDamaged) return `The database is damaged (${error.message}). "npm run shop restore FOLDER" puts a copy back.`;
  return error instanceof Mistake || 'syscall' in error ? error.message : error;
}
