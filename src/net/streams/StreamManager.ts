import { createStore } from 'zustand/vanilla';
import { describeError, log } from '@/platform/log';
import { sessionPort } from '../http/ports';
import type { StreamFrame } from '../schema/StreamFrame';
import { StreamConnection } from './StreamConnection';

export type FrameListener = (frame: StreamFrame) => void;

/** All listeners of one key: a channel, or several joined with ",". */
interface Subscription {
  readonly key: string;
  readonly channels: readonly string[];
  readonly listeners: Set<{ readonly onFrame: FrameListener }>;
}

interface Options {
  readonly name: string;
  readonly getUrl: () => string;
  /** Whether the stream exists only while a user is signed in. */
  readonly isPrivate?: boolean;
}

const channelsIn = (key: string) =>
  key
    .split(',')
    .map((channel) => channel.trim())
    .filter(Boolean);

/** With `top`, the response contains the latest hundred deals. */
const request = (event: 'sub' | 'unsub', channel: string) =>
  JSON.stringify({ params: { channel, ...(channel.endsWith('_deals') && { top: 100 }) }, event });

const MAX_PREVIEW_LENGTH = 300;
/** Shorter interruptions don't count as an outage. */
const OUTAGE_DELAY_MS = 5_000;
/**
 * Time for which a new connection must stay open to end the outage. Must be shorter than the pause
 * before the next attempt, which could otherwise be mistaken for the same connection.
 */
const STABLE_CONNECTION_MS = 1_000;

function describeFailure(frame: StreamFrame, error: unknown) {
  const content = JSON.stringify(frame);
  const preview =
    content.length > MAX_PREVIEW_LENGTH ? `${content.slice(0, MAX_PREVIEW_LENGTH)}…` : content;
  const stack = error instanceof Error ? error.stack : '';
  return `ch=${frame.channel} err=${describeError(error)}\n${stack}\npayloadPreview=${preview}`;
}

/**
 * Manages one stream: counts the listeners of each channel, and subscribes only to channels that
 * have some.
 */
export class StreamManager {
  /** Whether the stream is connected. While it isn't, orders and positions are loaded over HTTP. */
  readonly connected = createStore<boolean>(() => false);
  /** Whether the stream has been interrupted for so long that the displayed data is outdated. */
  readonly hasOutage = createStore<boolean>(() => false);
  private outageTimer: ReturnType<typeof setTimeout> | undefined;
  private readonly subscriptions = new Map<string, Subscription>();
  private readonly byChannel = new Map<string, Set<Subscription>>();
  private connection: StreamConnection | null = null;
  private lastFailureLoggedAt = 0;

  constructor(private readonly options: Options) {}

  /**
   * `key` is a channel, or several joined with ",". The exchange sends the current state only once,
   * in its response to the subscription. Listeners that are added later receive only the updates.
   * Returns the function that unsubscribes.
   */
  subscribe(key: string, onFrame: FrameListener): () => void {
    this.open();
    const subscription = this.subscriptions.get(key) ?? this.add(key);
    const listener = { onFrame };
    subscription.listeners.add(listener);
    return () => {
      subscription.listeners.delete(listener);
      // If another component replaces this one, it subscribes at the same moment, and nothing has
      // to be sent.
      if (subscription.listeners.size === 0) setTimeout(() => this.removeUnused(subscription));
    };
  }

  open() {
    const { name, getUrl, isPrivate } = this.options;
    // A public stream stays open when the account changes, so it must not use a token.
    const token = () => (isPrivate && sessionPort().current().token) || '';
    if (this.connection || (isPrivate && !token())) return;
    this.connection = new StreamConnection(name, getUrl, {
      token,
      onConnected: (connected) => this.onConnected(connected),
      onFrame: (frame) => this.dispatch(frame),
    });
  }

  /** Also removes all listeners, as they belong to the account for which the stream was opened. */
  close() {
    this.connection?.close();
    this.connection = null;
    this.endOutage();
    this.subscriptions.clear();
    this.byChannel.clear();
  }

  private add(key: string): Subscription {
    const subscription: Subscription = { key, channels: channelsIn(key), listeners: new Set() };
    this.subscriptions.set(key, subscription);
    for (const channel of subscription.channels) {
      const subscriptions = this.byChannel.get(channel) ?? new Set();
      this.byChannel.set(channel, subscriptions.add(subscription));
    }
    this.connection?.send(request('sub', key));
    return subscription;
  }

  /** Channels that other subscriptions include stay subscribed. */
  private removeUnused(subscription: Subscription) {
    const { key, channels, listeners } = subscription;
    if (listeners.size > 0 || this.subscriptions.get(key) !== subscription) return;
    this.subscriptions.delete(key);
    for (const channel of channels) this.byChannel.get(channel)?.delete(subscription);
    const unused = channels.filter((channel) => !this.byChannel.get(channel)?.size);
    for (const channel of unused) this.byChannel.delete(channel);
    if (unused.length > 0) this.connection?.send(request('unsub', unused.join(',')));
  }

  private onConnected(connected: boolean) {
    this.connected.setState(connected);
    if (!connected) {
      this.outageTimer ??= setTimeout(() => this.hasOutage.setState(true), OUTAGE_DELAY_MS);
      return;
    }
    setTimeout(() => {
      if (this.connected.getState()) this.endOutage();
    }, STABLE_CONNECTION_MS);
    for (const key of this.subscriptions.keys()) this.connection?.send(request('sub', key));
  }

  private endOutage() {
    clearTimeout(this.outageTimer);
    this.outageTimer = undefined;
    this.hasOutage.setState(false);
  }

  private dispatch(frame: StreamFrame) {
    const channel = frame.channel ?? frame.eventResp;
    if (typeof channel !== 'string') return this.reportFailure(frame, 'the frame has no channel');
    // The response to a subscription may contain the whole key instead of a single channel.
    const group = this.subscriptions.get(channel);
    for (const { listeners } of this.byChannel.get(channel) ?? (group ? [group] : [])) {
      for (const { onFrame } of listeners) {
        try {
          onFrame(frame);
        } catch (error) {
          this.reportFailure(frame, error);
        }
      }
    }
  }

  /**
   * Logs at most one error per second, as a listener that can't read a channel fails on every
   * frame.
   */
  private reportFailure(frame: StreamFrame, error: unknown) {
    const now = Date.now();
    if (now - this.lastFailureLoggedAt < 1000) return;
    this.lastFailureLoggedAt = now;
    log.error(`[WS][DISPATCH][FAIL] ${describeFailure(frame, error)}`);
  }
}
