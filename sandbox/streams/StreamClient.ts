import type { WebSocket } from 'ws';
import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import { badWire } from './badWire';
import { bareFrame, type Frame, type FrameForm, heartbeat, refusal, type Wire } from './Frame';

/** A client that doesn't read is not worth unlimited memory. */
const MOST_WAITING = 8 * 1024 * 1024;

export interface StreamOpening {
  market: MarketKind;
  form: FrameForm;
  token: string | null;
}

/** One socket: who opened it, on which market, and in which form it wants its frames. */
export class StreamClient {
  constructor(
    private readonly socket: WebSocket,
    private readonly exchange: Exchange,
    private readonly opening: StreamOpening,
  ) {}

  get market(): MarketKind {
    return this.opening.market;
  }

  /** A token can expire while the socket is open, so this is looked up each time. */
  account = (): Account | null => this.exchange.accounts.byToken(this.opening.token);

  send(frame: Frame) {
    const { form } = this.opening;
    const { badFrames, saysLess } = this.exchange.conditions;
    if (badFrames) this.write(badWire(form));
    this.write(frame.as(form, saysLess));
  }

  /** The same of a private channel: in "sparse answers" one that holds nothing follows. */
  sendPrivate(frame: Frame, channel: string) {
    this.send(frame);
    const bare = this.exchange.conditions.saysLess && bareFrame(channel, this.opening.form);
    if (bare) this.write(bare);
  }

  beat(kind: 'ping' | 'pong', time: number) {
    this.write(heartbeat(kind, time, this.opening.form));
  }

  refuse(code: string, msg: string) {
    this.write(refusal(code, msg, this.opening.form));
  }

  close(code: number) {
    this.socket.close(code);
    setTimeout(() => this.socket.terminate(), 200).unref();
  }

  /** Ends the connection as a lost network does: without a farewell. */
  drop() {
    this.socket.terminate();
  }

  private write(wire: Wire) {
    if (this.socket.readyState !== this.socket.OPEN) return;
    if (this.socket.bufferedAmount > MOST_WAITING) this.socket.terminate();
    else this.socket.send(wire);
  }
}
