import { watchForeground } from '@/platform/appLifecycle';
import { onConfigChange } from '@/platform/config';
import { log } from '@/platform/log';
import type { Socket } from '@/platform/shellSocket';
import { failoverPort } from '../http/ports';
import { hasNetwork, onNetworkStatus } from '../networkMonitor';
import type { StreamFrame } from '../schema/StreamFrame';
import { loadFrameDecoder } from './loadFrameDecoder';
import { loadSocketOpener } from './openSocket';

const CONNECT_TIMEOUT_MS = 8_000;
const RETRY_DELAY_MS = 2_000;
const PING_INTERVAL_MS = 10_000;
const PONG_TIMEOUT_MS = 3_000;
const RECONNECT_PAUSE_MS = 800;

type State = 'disconnected' | 'connecting' | 'connected' | 'closed';
type Timer = ReturnType<typeof setTimeout> | undefined;

interface Owner {
  /** Empty for public streams. */
  token(): string;
  onConnected(connected: boolean): void;
  onFrame(frame: StreamFrame): void;
}

/** Keeps a socket to a stream open, and reconnects whenever necessary, until `close` is called. */
export class StreamConnection {
  private state: State = 'disconnected';
  private socket: Socket | null = null;
  /**
   * Increased when a connection attempt or a socket is abandoned, so that late results are ignored.
   */
  private attempt = 0;
  private triedAddress = '';
  private lastHeard = 0;
  private lastReconnect = 0;
  private retryTimer: Timer;
  private pingTimer: Timer;
  /** Expires if the server doesn't respond to the handshake or to a ping. */
  private answerTimer: Timer;
  private readonly stopWatching: readonly (() => void)[];

  /**
   * `address` is called for every attempt, so that the connection follows a change of the domain.
   */
  constructor(
    private readonly name: string,
    private readonly address: () => string,
    private readonly owner: Owner,
  ) {
    this.connect();
    this.stopWatching = [
      onConfigChange(() => {
        if (this.isMoved()) this.reconnect();
      }),
      onNetworkStatus((status) => {
        if (hasNetwork(status)) this.reconnect();
      }),
      watchForeground((foreground) => {
        if (foreground) this.wake();
      }),
    ];
  }

  /**
   * Without a connection, the text is dropped. The owner has to send everything necessary again in
   * `onConnected`.
   */
  send(text: string) {
    if (this.state !== 'connected') return void this.connect();
    this.debug(text);
    this.socket?.send(text);
  }

  /**
   * Combines several calls within a short time into one new connection, unless the address has
   * changed.
   */
  reconnect() {
    if (this.state === 'closed') return;
    const now = Date.now();
    const underWay =
      this.state === 'connecting' || Math.abs(now - this.lastReconnect) < RECONNECT_PAUSE_MS;
    if (underWay && !this.isMoved()) return;
    this.lastReconnect = now;
    this.debug('reconnect');
    this.dropSocket();
    this.setState('disconnected');
    this.connect();
  }

  close() {
    this.debug('disconnect');
    for (const stop of this.stopWatching) stop();
    clearTimeout(this.retryTimer);
    this.dropSocket();
    this.setState('closed');
  }

  private async connect() {
    if (this.state !== 'disconnected') return;
    clearTimeout(this.retryTimer);
    const { attempt } = this;
    const address = this.address();
    this.triedAddress = address;
    this.setState('connecting');
    this.debug('start connect');
    try {
      const [decode, openSocket] = await Promise.all([
        loadFrameDecoder(address),
        loadSocketOpener(),
      ]);
      if (attempt !== this.attempt) return;
      this.answerTimer = setTimeout(() => this.unreachable('time-out'), CONNECT_TIMEOUT_MS);
      this.socket = openSocket(address, this.owner.token(), {
        onOpen: () => this.opened(),
        onData: (data) => this.receive(decode(data)),
        onClose: (code, reason) => this.closedByOther(`${code} ${reason}`),
      });
    } catch (error) {
      // The error message may contain the token.
      if (attempt === this.attempt) this.connectFailed(error instanceof Error ? error.name : '');
    }
  }

  private closedByOther(reason: string) {
    if (this.state === 'connecting') return this.unreachable(reason);
    this.debug(`close ${reason}`);
    this.retryLater();
  }

  private opened() {
    clearTimeout(this.answerTimer);
    this.lastHeard = Date.now();
    this.pingTimer = setInterval(() => this.ping(), PING_INTERVAL_MS);
    this.setState('connected');
  }

  private ping() {
    clearTimeout(this.answerTimer);
    this.answerTimer = setTimeout(() => this.reconnect(), PONG_TIMEOUT_MS);
    this.socket?.send(JSON.stringify({ ping: Date.now() }));
  }

  private receive(frame: StreamFrame | null) {
    // The first message after a sleep was often sent before it, and doesn't prove that the socket
    // still works. After a long silence, only a new socket counts.
    if (!this.isSilent()) this.lastHeard = Date.now();
    if (!frame) return;
    if ('pong' in frame) clearTimeout(this.answerTimer);
    else if (!('ping' in frame)) this.owner.onFrame(frame);
  }

  /** While the device was asleep, the socket may have been closed without notice. */
  private wake() {
    if (this.state === 'disconnected') this.connect();
    else if (this.state === 'connected' && this.isSilent()) this.reconnect();
  }

  private unreachable(reason: string) {
    failoverPort().reportFailure(this.triedAddress);
    this.connectFailed(reason);
  }

  private connectFailed(reason: string) {
    log.error(`wss(${this.triedAddress}): connect fail ${reason}`);
    this.retryLater();
  }

  private retryLater() {
    this.dropSocket();
    this.setState('disconnected');
    this.retryTimer = setTimeout(() => {
      this.debug('repeat try connect');
      this.connect();
    }, RETRY_DELAY_MS);
  }

  private dropSocket() {
    this.attempt++;
    clearInterval(this.pingTimer);
    clearTimeout(this.answerTimer);
    this.socket?.close();
    this.socket = null;
  }

  private setState(state: State) {
    if (this.state === state) return;
    this.state = state;
    this.owner.onConnected(state === 'connected');
  }

  private readonly isSilent = () =>
    Math.abs(Date.now() - this.lastHeard) > PING_INTERVAL_MS + PONG_TIMEOUT_MS;

  private readonly isMoved = () => this.address() !== this.triedAddress;

  private debug(event: string) {
    log.debug(`class: ${this.name} wss(${this.triedAddress}): ${event}`);
  }
}
