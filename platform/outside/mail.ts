import { html } from 'hono/html';
import { createTransport } from 'nodemailer';
import type { Timetable } from '../business/frame/timetable';
import type { Clock } from '../clock';
import type { Database } from '../database/database';

export interface MailServer {
  /** With the name and the password for it: smtps://name:password@smtp.example.com */
  server: string;
  /** Whom people see as the sender. */
  from: string;
}

export interface Letter {
  to: string;
  subject: string;
  text: string;
  /** Its address. */
  picture?: string;
}

const MINUTE_MS = 60_000;
/** The pause after each doubles, so the last one comes after two days. */
const TRIES = 12;
const PATIENCE_MS = 15_000;

/** Letters wait here for the mail server. They are stored with what caused them, and go out once that has succeeded. */
export class Mail {
  private readonly transport;
  private isSending = false;

  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
    timetable: Timetable,
    { server, from }: MailServer,
  ) {
    const patience = { connectionTimeout: PATIENCE_MS, greetingTimeout: PATIENCE_MS, socketTimeout: PATIENCE_MS };
    this.transport = createTransport({ url: server, ...patience }, { from });
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS waiting_mail(
        id INTEGER PRIMARY KEY, letter TEXT NOT NULL, tries INTEGER NOT NULL, due INTEGER NOT NULL)`);
    timetable.every(1, () => void this.sendAll().catch(console.error));
  }

  post(letter: Letter): void {
    this.database.run('INSERT INTO waiting_mail(letter, tries, due) VALUES(?, 0, 0)', JSON.stringify(letter));
  }

  private async sendAll(): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    try {
      for (let next = this.next(); next; next = this.next()) await this.send(next);
    } finally {
      this.isSending = false;
    }
  }

  /** The newest first: somebody waits for his link, and nobody for what went to all customers before. */
  private next(): { id: number; letter: string; tries: number } | undefined {
    const sql = 'SELECT id, letter, tries FROM waiting_mail WHERE due <= ? ORDER BY id DESC LIMIT 1';
    return this.database.get(sql, this.clock.now().getTime());
  }

  private async send({ id, letter, tries }: { id: number; letter: string; tries: number }): Promise<void> {
    const { to, subject, text, picture } = JSON.parse(letter) as Letter;
    const withPicture = html`<p style="white-space: pre-line">${text}</p>
      <img src="${picture}" alt="" width="480" />`;
    try {
      await this.transport.sendMail({ to, subject, text, html: picture && String(await withPicture) });
    } catch (error) {
      const { message, responseCode = 0 } = error as Error & { responseCode?: number };
      // The log is no place for people's addresses, which the answer may repeat.
      const somebody = to.replace(/^.*@/, '…@');
      console.error(`The mail to ${somebody} was not sent: ${message.replaceAll(to, somebody)}`);
      const isRefused = responseCode >= 500;
      if (!isRefused && tries < TRIES) {
        const due = this.clock.now().getTime() + 2 ** tries * MINUTE_MS;
        this.database.run('UPDATE waiting_mail SET tries = tries + 1, due = ? WHERE id = ?', due, id);
        return;
      }
    }
    this.database.run('DELETE FROM waiting_mail WHERE id = ?', id);
  }
}
