import { describeError, log } from '@/platform/log';

const waiting = new Set<() => void>();
let scheduled = false;

/** Node.js has no `requestAnimationFrame`. */
const onNextFrame = (run: () => void) =>
  typeof requestAnimationFrame === 'function' ? requestAnimationFrame(run) : setTimeout(run, 16);

function callAll() {
  scheduled = false;
  const calls = [...waiting];
  waiting.clear();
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
  waiting.add(call);
  if (scheduled) return;
  scheduled = true;
  onNextFrame(callAll);
}

const cancelCall = (call: () => void) => waiting.delete(call);

/** Subscribes to the source of a key's values. Returns the function that unsubscribes. */
type OpenSource<T> = (key: string, publish: (value: T) => void) => () => void;

interface Audience {
  readonly listeners: Set<() => void>;
  readonly closeSource: (() => void) | undefined;
}

interface Options {
  /**
   * Number of values that stay cached without listeners; the oldest are dropped first. By default
   * all of them stay.
   */
  readonly kept?: number;
}

interface ListenOptions {
  /**
   * Notifies the listener immediately. Needed in the background, where browsers pause animation
   * frames.
   */
  readonly atOnce?: boolean;
}

/**
 * Key-value store for live data, outside React. Listeners run at most once per animation frame. A
 * key's source, such as a stream subscription, stays open only while the key has listeners; its
 * last value stays cached (see `kept`).
 */
export class LiveStore<T> {
  private readonly values = new Map<string, T>();
  private readonly audiences = new Map<string, Audience>();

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
    this.tell(key);
  }

  /** Called when a session ends, so that the next user doesn't see private values. */
  clear() {
    this.values.clear();
    for (const key of this.audiences.keys()) this.tell(key);
  }

  subscribe(key: string, listener: () => void, { atOnce }: ListenOptions = {}): () => void {
    const audience = this.audiences.get(key) ?? this.gather(key);
    const call = () => listener();
    const own = atOnce ? call : () => callInNextFrame(call);
    audience.listeners.add(own);
    return () => {
      cancelCall(call);
      if (!audience.listeners.delete(own) || audience.listeners.size > 0) return;
      this.audiences.delete(key);
      audience.closeSource?.();
      this.dropOldest(key);
    };
  }

  private dropOldest(left: string) {
    const { kept } = this.options;
    const value = this.values.get(left);
    if (kept === undefined || value === undefined) return;
    this.values.delete(left);
    this.values.set(left, value);
    const unused = [...this.values.keys()].filter((key) => !this.audiences.has(key));
    for (const key of unused.slice(0, Math.max(0, unused.length - kept))) this.values.delete(key);
  }

  private gather(key: string): Audience {
    const closeSource = this.openSource?.(key, (value) => this.set(key, value));
    const audience = { listeners: new Set<() => void>(), closeSource };
    this.audiences.set(key, audience);
    return audience;
  }

  private tell(key: string) {
    for (const listener of this.audiences.get(key)?.listeners ?? []) listener();
  }
}
