import type { WebSocket } from 'ws';
import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import {
  type EncodedFrame,
  encodeEmptyFrame,
  encodeHeartbeat,
  encodeRefusal,
  type Frame,
  type FrameFormat,
} from './Frame';
import { invalidFrame } from './invalidFrame';

/** Maximum unsent data in bytes. A client that doesn't read its data is disconnected. */
const MOST_WAITING = 8 * 1024 * 1024;

export interface StreamParams {
  market: MarketKind;
  form: FrameFormat;
  token: string | null;
}

/** WebSocket connection of a client, with its market, format and token. */
export class StreamClient {
  constructor(
    private readonly socket: WebSocket,
    private readonly exchange: Exchange,
    private readonly opening: StreamParams,
  ) {}

  get market(): MarketKind {
    return this.opening.market;
  }

  /** Looks up the account each time, as the token can expire while the connection is open. */
  account = (): Account | null => this.exchange.accounts.byToken(this.opening.token);

  send(frame: Frame) {
    const { form } = this.opening;
    const { badFrames, saysLess } = this.exchange.conditions;
    if (badFrames) this.write(invalidFrame(form));
    this.write(frame.as(form, saysLess));
  }

  /** In the scenario "sparse answers", a frame without data follows each private one. */
  sendPrivate(frame: Frame, channel: string) {
    this.send(frame);
    const bare = this.exchange.conditions.saysLess && encodeEmptyFrame(channel, this.opening.form);
    if (bare) this.write(bare);
  }

  beat(kind: 'ping' | 'pong', time: number) {
    this.write(encodeHeartbeat(kind, time, this.opening.form));
  }

  refuse(code: string, msg: string) {
    this.write(encodeRefusal(code, msg, this.opening.form));
  }

  close(code: number) {
    this.socket.close(code);
    setTimeout(() => this.socket.terminate(), 200).unref();
  }

  /** Ends the connection without a close frame, like a lost network. */
  drop() {
    this.socket.terminate();
  }

  private write(wire: EncodedFrame) {
    if (this.socket.readyState !== this.socket.OPEN) return;
    if (this.socket.bufferedAmount > MOST_WAITING) this.socket.terminate();
    else this.socket.send(wire);
  }
}
