/** What whoever runs the server can put right himself. He reads the text, and not the way through the code. */
export class Mistake extends Error {}

const FOREIGN = 'The data cannot be written. All of its folder has to belong to the user who runs the shop.';
const DAMAGED = 'The database is damaged. "npm run shop restore FOLDER" puts a copy back.';
/** What SQLite's numbers mean to whoever runs the server. */
const OF_DATABASE: Record<number, string> = { 8: FOREIGN, 11: DAMAGED, 14: FOREIGN, 26: DAMAGED };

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
  if (error instanceof Mistake || 'syscall' in error) return error.message;
  // Its lower half is the kind of error.
  const { errcode = 0 } = error as Error & { errcode?: number };
  return OF_DATABASE[errcode & 255] ?? error;
}
