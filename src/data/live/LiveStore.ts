import { describeError, log } from '@/platform/log';

const pendingCalls = new Set<() => void>();
let isScheduled = false;

/** Node.js has no `requestAnimationFrame`. */
const onNextFrame = (run: () => void) =>
  typeof requestAnimationFrame === 'function' ? requestAnimationFrame(run) : setTimeout(run, 16);

function callAll() {
  isScheduled = false;
  const calls = [...pendingCalls];
  pendingCalls.clear();
  for (const call of calls) {
    try {
      call();
    } catch (error) {
      log.error(`Updating a listener of live data failed: ${describeError(error)}`);
    }
  }
}

/**
 * Runs `call` once in the next animation frame, even if requested several times, so that React
 * renders all changes together.
 */
function callInNextFrame(call: () => void) {
  pendingCalls.add(call);
  if (isScheduled) return;
  isScheduled = true;
  onNextFrame(callAll);
}

const cancelCall = (call: () => void) => pendingCalls.delete(call);

/** Subscribes to the source of a key's values. Returns the function that unsubscribes. */
type OpenSource<T> = (key: string, publish: (value: T) => void) => () => void;

interface Subscription {
  readonly listeners: Set<() => void>;
  readonly closeSource: (() => void) | undefined;
}

interface Options {
  /**
   * Number of values that stay cached without listeners; the oldest are dropped first. By default
   * all of them stay.
   */
  readonly maxCached?: number;
}

interface ListenOptions {
  /**
   * Notifies the listener immediately. Needed in the background, where browsers pause animation
   * frames.
   */
  readonly immediately?: boolean;
}

/**
 * Key-value store for live data, outside React. Listeners run at most once per animation frame. A
 * key's source, such as a stream subscription, stays open only while the key has listeners; its
 * last value stays cached (see `maxCached`).
 */
export class LiveStore<T> {
  private readonly values = new Map<string, T>();
  private readonly subscriptions = new Map<string, Subscription>();

  constructor(
    private readonly openSource?: OpenSource<T>,
    private readonly options: Options = {},
  ) {}

  get(key: string): T | undefined {
    return this.values.get(key);
  }

  /** Returns all cached values, including those of keys without listeners. */
  entries(): Iterable<readonly [key: string, value: T]> {
    return this.values.entries();
  }

  set(key: string, value: T) {
    this.values.set(key, value);
    this.notify(key);
  }

  /** Called when a session ends, so that the next user doesn't see private values. */
  clear() {
    this.values.clear();
    for (const key of this.subscriptions.keys()) this.notify(key);
  }

  subscribe(key: string, listener: () => void, { immediately }: ListenOptions = {}): () => void {
    const subscription = this.subscriptions.get(key) ?? this.openSubscription(key);
    // A new function for each subscription, as the same listener may be subscribed several times.
    const call = () => listener();
    const notifyListener = immediately ? call : () => callInNextFrame(call);
    subscription.listeners.add(notifyListener);
    return () => {
      cancelCall(call);
      if (!subscription.listeners.delete(notifyListener) || subscription.listeners.size > 0) return;
      this.subscriptions.delete(key);
      subscription.closeSource?.();
      this.dropOldest(key);
    };
  }

  private dropOldest(closedKey: string) {
    const { maxCached } = this.options;
    const value = this.values.get(closedKey);
    if (maxCached === undefined || value === undefined) return;
    // Move the key to the end of the map, as it was used last.
    this.values.delete(closedKey);
    this.values.set(closedKey, value);
    const unused = [...this.values.keys()].filter((key) => !this.subscriptions.has(key));
    for (const key of unused.slice(0, Math.max(0, unused.length - maxCached)))
      this.values.delete(key);
  }

  private openSubscription(key: string): Subscription {
    const closeSource = this.openSource?.(key, (value) => this.set(key, value));
    const subscription = { listeners: new Set<() => void>(), closeSource };
    this.subscriptions.set(key, subscription);
    return subscription;
  }

  private notify(key: string) {
    for (const listener of this.subscriptions.get(key)?.listeners ?? []) listener();
  }
}
