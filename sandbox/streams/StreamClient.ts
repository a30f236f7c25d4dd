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
const MAX_UNSENT_BYTES = 8 * 1024 * 1024;

export interface StreamParams {
  market: MarketKind;
  format: FrameFormat;
  token: string | null;
}

/** WebSocket connection of a client, with its market, format and token. */
export class StreamClient {
  constructor(
    private readonly socket: WebSocket,
    private readonly exchange: Exchange,
    private readonly params: StreamParams,
  ) {}

  get market(): MarketKind {
    return this.params.market;
  }

  /** Looks up the account each time, as the token can expire while the connection is open. */
  account = (): Account | null => this.exchange.accounts.findByToken(this.params.token);

  send(frame: Frame) {
    const { format } = this.params;
    const { sendsBadFrames, omitsEmptyValues } = this.exchange.conditions;
    if (sendsBadFrames) this.write(invalidFrame(format));
    this.write(frame.encode(format, omitsEmptyValues));
  }

  /** In the scenario "sparse answers", a frame without data follows each private one. */
  sendPrivate(frame: Frame, channel: string) {
    this.send(frame);
    const emptyFrame =
      this.exchange.conditions.omitsEmptyValues && encodeEmptyFrame(channel, this.params.format);
    if (emptyFrame) this.write(emptyFrame);
  }

  sendHeartbeat(kind: 'ping' | 'pong', time: number) {
    this.write(encodeHeartbeat(kind, time, this.params.format));
  }

  refuse(code: string, msg: string) {
    this.write(encodeRefusal(code, msg, this.params.format));
  }

  close(code: number) {
    this.socket.close(code);
    setTimeout(() => this.socket.terminate(), 200).unref();
  }

  /** Ends the connection without a close frame, like a lost network. */
  drop() {
    this.socket.terminate();
  }

  private write(frame: EncodedFrame) {
    if (this.socket.readyState !== this.socket.OPEN) return;
    if (this.socket.bufferedAmount > MAX_UNSENT_BYTES) this.socket.terminate();
    else this.socket.send(frame);
  }
}
