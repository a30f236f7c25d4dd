import type { WebSocket } from 'ws';
import type { Account } from '../accounts';
import type { MarketKind } from '../markets/Instrument';
import type { Frame, FrameForm } from './Frame';

/** A client that doesn't read is not worth unlimited memory. */
const MOST_WAITING = 8 * 1024 * 1024;

/** One socket: who opened it, on which market, and in which form it wants its frames. */
export class StreamClient {
  constructor(
    private readonly socket: WebSocket,
    readonly market: MarketKind,
    readonly form: FrameForm,
    readonly account: Account | null,
  ) {}

  send(frame: Frame) {
    this.write(frame.as(this.form));
  }

  write(wire: string | Uint8Array) {
    if (this.socket.readyState !== this.socket.OPEN) return;
    if (this.socket.bufferedAmount > MOST_WAITING) this.socket.terminate();
    else this.socket.send(wire);
  }

  close(code: number) {
    this.socket.close(code);
    setTimeout(() => this.socket.terminate(), 200).unref();
  }

  /** Ends the connection as a lost network does: without a farewell. */
  drop() {
    this.socket.terminate();
  }
}
