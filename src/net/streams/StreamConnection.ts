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
const MIN_RECONNECT_INTERVAL_MS = 800;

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
  private currentUrl = '';
  private lastReceivedAt = 0;
  private lastReconnectAt = 0;
  private retryTimer: Timer;
  private pingTimer: Timer;
  /** Expires if the server doesn't respond to the handshake or to a ping. */
  private responseTimer: Timer;
  private readonly stopWatching: readonly (() => void)[];

  /**
   * `getUrl` is called for every attempt, so that the connection follows a change of the domain.
   */
  constructor(
    private readonly name: string,
    private readonly getUrl: () => string,
    private readonly owner: Owner,
  ) {
    this.connect();
    this.stopWatching = [
      onConfigChange(() => {
        if (this.hasUrlChanged()) this.reconnect();
      }),
      onNetworkStatus((status) => {
        if (hasNetwork(status)) this.reconnect();
      }),
      watchForeground((foreground) => {
        if (foreground) this.onForeground();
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
   * Combines several calls within a short time into one new connection, unless the URL has changed.
   */
  reconnect() {
    if (this.state === 'closed') return;
    const now = Date.now();
    const isReconnecting =
      this.state === 'connecting' ||
      Math.abs(now - this.lastReconnectAt) < MIN_RECONNECT_INTERVAL_MS;
    if (isReconnecting && !this.hasUrlChanged()) return;
    this.lastReconnectAt = now;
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
    const url = this.getUrl();
    this.currentUrl = url;
    this.setState('connecting');
    this.debug('start connect');
    try {
      const [decode, openSocket] = await Promise.all([loadFrameDecoder(url), loadSocketOpener()]);
      if (attempt !== this.attempt) return;
      this.responseTimer = setTimeout(() => this.onUnreachable('time-out'), CONNECT_TIMEOUT_MS);
      this.socket = openSocket(url, this.owner.token(), {
        onOpen: () => this.onOpened(),
        onData: (data) => this.receive(decode(data)),
        onClose: (code, reason) => this.onClosed(`${code} ${reason}`),
      });
    } catch (error) {
      // The error message may contain the token.
      if (attempt === this.attempt) this.onConnectFailed(error instanceof Error ? error.name : '');
    }
  }

  private onClosed(reason: string) {
    if (this.state === 'connecting') return this.onUnreachable(reason);
    this.debug(`close ${reason}`);
    this.retryLater();
  }

  private onOpened() {
    clearTimeout(this.responseTimer);
    this.lastReceivedAt = Date.now();
    this.pingTimer = setInterval(() => this.ping(), PING_INTERVAL_MS);
    this.setState('connected');
  }

  private ping() {
    clearTimeout(this.responseTimer);
    this.responseTimer = setTimeout(() => this.reconnect(), PONG_TIMEOUT_MS);
    this.socket?.send(JSON.stringify({ ping: Date.now() }));
  }

  private receive(frame: StreamFrame | null) {
    // The first message after the device has slept was often sent before that, and doesn't show
    // that the socket still works. So a socket that was silent for too long stays `isSilent` until
    // it is replaced.
    if (!this.isSilent()) this.lastReceivedAt = Date.now();
    if (!frame) return;
    if ('pong' in frame) clearTimeout(this.responseTimer);
    else if (!('ping' in frame)) this.owner.onFrame(frame);
  }

  /** While the device was asleep, the socket may have been closed without notice. */
  private onForeground() {
    if (this.state === 'disconnected') this.connect();
    else if (this.state === 'connected' && this.isSilent()) this.reconnect();
  }

  private onUnreachable(reason: string) {
    failoverPort().reportFailure(this.currentUrl);
    this.onConnectFailed(reason);
  }

  private onConnectFailed(reason: string) {
    log.error(`wss(${this.currentUrl}): connect fail ${reason}`);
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
    clearTimeout(this.responseTimer);
    this.socket?.close();
    this.socket = null;
  }

  private setState(state: State) {
    if (this.state === state) return;
    this.state = state;
    this.owner.onConnected(state === 'connected');
  }

  private readonly isSilent = () =>
    Math.abs(Date.now() - this.lastReceivedAt) > PING_INTERVAL_MS + PONG_TIMEOUT_MS;

  private readonly hasUrlChanged = () => this.getUrl() !== this.currentUrl;

  private debug(event: string) {
    log.debug(`class: ${this.name} wss(${this.currentUrl}): ${event}`);
  }
}
