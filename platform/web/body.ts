import type { IncomingMessage } from 'node:http';
import { LIMITS } from '../limits';
import type { Holder, Shares } from './shares';

/** What a request takes of the memory besides its body and its headers. */
const REQUEST = 10_000;
/** What comes in of a long one while it waits for its turn. */
const READ_AHEAD = 100_000;
/** Whoever sends that many pieces sends more bytes in each: they would only keep the server busy. */
const MANY_PIECES = 1000;
const SHORT_PIECE = 100;
/** Pieces of the body that are at least as long stay as they have come. */
const LONG_PIECE = 32 * 1024;

/**
 * What has arrived of a request's body. Its memory is given back by hand: hundreds of megabytes can come together before
 * the garbage collector sees to it.
 */
export class Body implements Holder {
  private readonly pieces: Buffer[] = [];
  private whole: Buffer | undefined;
  private held = 0;
  private added = 0;
  length = 0;

  constructor(
    readonly caller: string,
    private readonly request: IncomingMessage,
    private readonly arrived: Shares,
  ) {
    const headers = request.rawHeaders.reduce((length, text) => length + text.length, request.url?.length ?? 0);
    this.hold(REQUEST + headers);
  }

  /** Longer than most, so that it takes several turns to take in. */
  get isLong(): boolean {
    return this.length > LIMITS.request;
  }

  add(piece: Buffer): void {
    const wasLong = this.isLong;
    this.length += piece.length;
    if (++this.added > MANY_PIECES && this.length < this.added * SHORT_PIECE) return this.end();
    this.hold(piece.length + (this.isLong && !wasLong ? READ_AHEAD : 0));
    // Each takes a kilobyte besides its bytes, and somebody may send these one by one.
    while (this.pieces.length && this.pieces.at(-1)!.length <= Math.min(piece.length, LONG_PIECE)) {
      piece = joined([this.pieces.pop()!, piece]);
    }
    this.pieces.push(piece);
  }

  /** The bytes are gone afterwards. */
  text(): string {
    const decoder = new TextDecoder();
    // V8 keeps a text that is long from the start outside its heap, where the garbage collector overlooks it.
    const texts = this.pieces.map((piece) => decoder.decode(piece, { stream: true }));
    this.leave();
    return texts.join('') + decoder.decode();
  }

  /** For a route, which has them until it is done. */
  bytes(): Buffer {
    this.whole ??= joined(this.pieces.splice(0));
    return this.whole;
  }

  /** Others need the room. */
  end(): void {
    this.request.destroy();
    this.leave();
  }

  /** Nobody asks for the body any more, unless a route has it already. */
  leave(): void {
    this.pieces.splice(0).forEach(giveBack);
    this.hold(-this.held);
  }

  /** No route needs it any more. */
  giveBack(): void {
    this.leave();
    if (this.whole) giveBack(this.whole);
  }

  private hold(amount: number): void {
    this.held += amount;
    this.arrived.change(this, amount);
  }
}

function joined(pieces: Buffer[]): Buffer {
  if (pieces.length === 1) return pieces[0];
  // Not of the memory that short buffers share: each would keep all of it.
  const whole = Buffer.allocUnsafeSlow(pieces.reduce((length, piece) => length + piece.length, 0));
  let length = 0;
  for (const piece of pieces) {
    whole.set(piece, length);
    length += piece.length;
    giveBack(piece);
  }
  return whole;
}

/** Over HTTP/2 several bodies share their memory. */
function giveBack({ buffer, length }: Buffer): void {
  if (buffer.byteLength === length) (buffer as ArrayBuffer).transfer(0);
}
