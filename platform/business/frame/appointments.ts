import type { Clock } from '../../clock';
import type { Documents } from './documents';
import type { Memory } from './memory';
import { attemptEach } from './timetable';

interface Appointment<Note> {
  moment: Date;
  subject: string;
  /** What it was made with. */
  note: Note;
}

/** What has to be done at a moment to come. However many wait, those that are due are found at once. */
export class Appointments<Note = never> {
  constructor(
    private readonly business: { clock: Clock; documents: Documents; memory: Memory },
    private readonly prefix: string,
  ) {}

  make(moment: Date, subject: string, note?: Note): void {
    this.business.memory.set(`${this.prefix}${moment.toISOString()}/${subject}`, note ?? true);
  }

  /** Does what is due, each in a commit of its own: no more than `limit` in one go, and the others at the next turn. */
  keep(limit: number, perform: (appointment: Appointment<Note>) => void): void {
    const { clock, documents, memory } = this.business;
    const due = memory.keys(this.prefix, this.prefix + clock.now().toISOString(), limit);
    attemptEach(due, (key) =>
      documents.together(() => {
        const note = memory.get<Note>(key)!;
        memory.remove(key);
        const [moment = '', ...subject] = key.slice(this.prefix.length).split('/');
        perform({ moment: new Date(moment), subject: subject.join('/'), note });
      }),
    );
  }
}
