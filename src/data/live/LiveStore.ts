import { errorText, log } from '@/platform/log';

const waiting = new Set<() => void>();
let scheduled = false;

/** Node.js has no frames to draw. */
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
      log.error(`live value: ${errorText(error)}`);
    }
  }
}

/** Calls in the next animation frame, once however often it is asked: React then draws all changes together. */
function callInNextFrame(call: () => void) {
  waiting.add(call);
  if (scheduled) return;
  scheduled = true;
  onNextFrame(callAll);
}

const cancelCall = (call: () => void) => waiting.delete(call);

/** Opens where the values of one key come from, and answers how to close it. */
type OpenSource<T> = (key: string, publish: (value: T) => void) => () => void;

interface Audience {
  readonly listeners: Set<() => void>;
  readonly closeSource: (() => void) | undefined;
}

interface Options {
  /** How many values stay that nobody listens to any more: all of them, unless given. */
  readonly kept?: number;
}

interface ListenOptions {
  /** For what goes on in the background, where no frames are drawn. */
  readonly atOnce?: boolean;
}

/**
 * Live values by key, outside React. Whoever listens to a key hears of changes at most once per
 * animation frame, however often it is set. A source is open while somebody listens to its key;
 * the last value stays when it closes, or the last few of large ones.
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

  /** All that has come so far, also what nobody listens to any more. */
  entries(): Iterable<readonly [key: string, value: T]> {
    return this.values.entries();
  }

  set(key: string, value: T) {
    this.values.set(key, value);
    this.tell(key);
  }

  /** Private values go when their account does. */
  clear() {
    this.values.clear();
    for (const key of this.audiences.keys()) this.tell(key);
  }

  /** Answers how to stop listening. */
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
