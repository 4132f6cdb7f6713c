import { randomBytes } from 'node:crypto';
import { existsSync, rmSync, statfsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const MB = 1024 * 1024;
/** What only orders and payments may still use. */
const FOR_ORDERS = 100 * MB;
/** Taken in advance, since other programs can fill the disk, too. Without a little room no database opens. */
const ASIDE = 16 * MB;
const HARDLY_ANY = 8 * MB;

/** Watches over the room that is left for the data. */
export class Disk {
  private readonly aside: string;

  constructor(private readonly folder: string) {
    this.aside = join(folder, 'reserva');
    this.tend();
  }

  /** Whether there is room for orders and payments alone; `reusable` bytes are free inside the database. */
  isShort(reusable: number): boolean {
    return this.free() + reusable < FOR_ORDERS;
  }

  /** Gives up what was put aside when the disk is full, and puts it aside again when there is room. */
  tend(): void {
    const free = this.free();
    if (free < HARDLY_ANY) {
      rmSync(this.aside, { force: true });
    } else if (free > FOR_ORDERS + ASIDE) {
      // Random, since some disks hold empty files without using any room.
      if (!existsSync(this.aside)) writeFileSync(this.aside, randomBytes(ASIDE));
    }
  }

  private free(): number {
    const { bavail, bsize } = statfsSync(this.folder);
    return bavail * bsize;
  }
}
