import { randomBytes } from 'node:crypto';
import { existsSync, rmSync, statfsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const MB = 1024 * 1024;
/** What only orders and payments may still use. */
const FOR_ORDERS = 100 * MB;
/** Taken in advance, since other programs can fill the disk, too. Without a little room no database opens. */
const ASIDE = 16 * MB;
const HARDLY_ANY = 8 * MB;
/** A commit may need as much. */
const NONE = MB;

/** Watches over the room that is left for the data. */
export class Disk {
  private readonly aside: string;

  constructor(private readonly folder: string) {
    this.aside = join(folder, 'reserva');
    this.tend();
  }

  /** Whether there is room for orders and payments alone; `reusable` bytes are free inside the database. */
  isShort(reusable: number): boolean {
    return roomIn(this.folder) + reusable < FOR_ORDERS;
  }

  /** Whether there is no room for orders either, and nothing to give up. */
  isFull(): boolean {
    return roomIn(this.folder) < NONE && !existsSync(this.aside);
  }

  /** Gives up what was put aside when the disk is full, and puts it aside again when there is room. */
  tend(): void {
    const free = roomIn(this.folder);
    if (free < HARDLY_ANY) {
      rmSync(this.aside, { force: true });
    } else if (free > FOR_ORDERS + ASIDE) {
      // Random, since some disks hold empty files without using any room.
      if (!existsSync(this.aside)) writeFileSync(this.aside, randomBytes(ASIDE));
    }
  }
}

/** Whether so many bytes can be added there, and orders still have their room. */
export function hasRoomFor(bytes: number, folder: string): boolean {
  return roomIn(folder) - bytes > FOR_ORDERS;
}

function roomIn(folder: string): number {
  const { bavail, bsize } = statfsSync(folder);
  return bavail * bsize;
}
