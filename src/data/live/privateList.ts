import { onlineManager } from '@tanstack/react-query';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { deepEquals } from '@/lib/deepEquals';
import type { StreamFrame, StreamManager } from '@/net/streams';
import { currentSession, isCurrent, onSignedIn } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { LiveStore } from './LiveStore';
import { useLiveValue } from './useLiveValue';

interface Source<Item> {
  readonly stream: StreamManager;
  readonly channel: string;
  /** The list after a message of the channel; null when the message tells nothing of it. */
  merge(items: readonly Item[] | undefined, frame: StreamFrame): readonly Item[] | null;
  /** Asks for what the stream tells by itself as long as it is there. Null: no answer. */
  load(): Promise<readonly Item[] | null>;
}

/** An exchange writes its lists a moment after it has told of a change. */
const BEHIND_MS = 2000;

/** An exchange in trouble has all its users asking: after each failure they do so half as often. */
const FIRST_REST_MS = 500;
const LONGEST_REST_MS = 30_000;

/** What an account has open, live while a view shows it. Undefined until it is known. */
export interface PrivateList<Item> {
  use(): readonly Item[] | undefined;
  /** Whether it isn't known because a request was in vain. */
  useHasFailed(): boolean;
  get(): readonly Item[] | undefined;
  /** Answers how to stop. */
  follow(onChange: () => void): () => void;
  /** Asks the exchange, for who needs to know for sure. Null: no answer. */
  load(): Promise<readonly Item[] | null>;
  /** The same, for who must not take silence for "none": throws without an answer. */
  loadOrThrow(): Promise<readonly Item[]>;
  /** Asks, and shows what comes. */
  reload(): Promise<void>;
  /** The same, unless an earlier request still waits for its answer, or the last ones were in vain. */
  poll(): void;
}

export function privateList<Item>({
  stream,
  channel,
  merge,
  load,
}: Source<Item>): PrivateList<Item> {
  /** Messages and requests are numbered as they begin: what is shown gives way to newer ones only. */
  let lastBegun = 0;
  let lastShown = 0;
  let waiting = 0;
  /** When a message last changed the list. */
  let toldAt = 0;
  const hasFailed = createStore(() => false);
  let failedAt = 0;
  let restMs = 0;

  function show(items: readonly Item[], number: number) {
    lastShown = number;
    restMs = 0;
    hasFailed.setState(false, true);
    if (!deepEquals(items, store.get(channel))) store.set(channel, items);
  }

  const store: LiveStore<readonly Item[]> = new LiveStore(() =>
    stream.subscribe(channel, (frame) => {
      const items = merge(store.get(channel), frame);
      if (!items) return;
      toldAt = Date.now();
      show(items, ++lastBegun);
    }),
  );

  onSignedIn(() => () => {
    store.clear();
    restMs = 0;
    hasFailed.setState(false, true);
  });

  // Until now it may have been the phone's own line.
  onlineManager.subscribe((isOnline) => {
    if (isOnline) restMs = 0;
  });

  async function ask({ isRepeated }: { readonly isRepeated: boolean }) {
    const session = currentSession();
    const number = ++lastBegun;
    const wasJustTold = Date.now() - toldAt < BEHIND_MS;
    waiting += 1;
    const items = await load().finally(() => {
      waiting -= 1;
    });
    if (!isCurrent(session)) return;
    if (!items) {
      failedAt = Date.now();
      restMs = Math.min(restMs * 2 || FIRST_REST_MS, LONGEST_REST_MS);
      if (!store.get(channel)) hasFailed.setState(true, true);
      return;
    }
    if (number < lastShown) return;
    const shown = store.get(channel);
    // Some items move with the price: then two lists are never the same, and once more is enough.
    const differs = isRepeated ? items.length !== shown?.length : !deepEquals(items, shown);
    const isSuspect = differs && wasJustTold;
    // Whoever sees his new order vanish orders again.
    if (!isSuspect || isRepeated || !shown) show(items, number);
    if (!isSuspect) return;
    setTimeout(() => {
      if (isCurrent(session)) void ask({ isRepeated: true });
    }, BEHIND_MS);
  }

  const reload = () => ask({ isRepeated: false });

  return {
    use: () => useLiveValue(store, channel),
    useHasFailed: () => useStore(hasFailed),
    get: () => store.get(channel),
    follow: (onChange) => store.subscribe(channel, onChange),
    load,
    async loadOrThrow() {
      const items = await load();
      if (!items) throw new Error(`no answer: ${channel}`);
      return items;
    },
    reload,
    poll() {
      const isAtRest = Math.abs(Date.now() - failedAt) < restMs;
      if (waiting === 0 && !isAtRest) void reload();
    },
  };
}

interface Polling {
  /** How many lie between two requests. */
  readonly seconds: number;
  readonly paused: boolean;
}

/** In seconds. A stream that is there has answered by then. */
const PATIENCE = 2;

/**
 * Asks for the lists while the page that calls this is shown and the stream is away, or doesn't tell
 * what they are.
 */
export function usePolledLists(
  stream: StreamManager,
  lists: readonly Pick<PrivateList<unknown>, 'get' | 'poll'>[],
  { seconds, paused }: Polling,
) {
  const isStreamThere = useStore(stream.connected);
  const pollAll = () => {
    for (const list of lists) list.poll();
  };
  useIntervalTask(seconds, pollAll, { paused: paused || isStreamThere });
  const pollUnknown = () => {
    for (const list of lists) if (!list.get()) list.poll();
  };
  useIntervalTask(PATIENCE, pollUnknown, { paused: paused || !isStreamThere, firstCounter: 1 });
}
