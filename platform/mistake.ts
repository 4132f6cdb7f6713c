/** What whoever runs the server can put right himself. He reads the text, and not the way through the code. */
export class Mistake extends Error {}

/** Runs a command. A mistake ends it with its text alone. */
export async function command(work: () => unknown): Promise<void> {
  try {
    await work();
  } catch (error) {
    console.error(error instanceof Mistake ? error.message : error);
    process.exit(1);
  }
}
