/** What whoever runs the server can put right himself. He reads the text, and not the way through the code. */
export class Mistake extends Error {}

/** Runs a command. A mistake ends it with its text alone, and so does what the system refuses: it names the file. */
export async function command(work: () => unknown): Promise<void> {
  try {
    await work();
  } catch (error) {
    const isClear = error instanceof Mistake || (error instanceof Error && 'syscall' in error);
    console.error(isClear ? error.message : error);
    process.exit(1);
  }
}
