import { onlineManager } from '@tanstack/react-query';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { deepEquals } from '@/lib/deepEquals';
import type { StreamFrame, StreamManager } from '@/net/streams';
import { currentSession, isCurrentSession, onSessionEnd } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { LiveStore } from './LiveStore';
import { useLiveValue } from './useLiveValue';

interface Source<Item> {
  readonly stream: StreamManager;
  readonly channel: string;
  /** Returns the list after a stream message, or null if the message doesn't affect the list. */
  merge(items: readonly Item[] | undefined, frame: StreamFrame): readonly Item[] | null;
  /**
   * Fetches the list over HTTP, for when the stream is disconnected. Returns null if the request
   * fails.
   */
  load(): Promise<readonly Item[] | null>;
}

/** Time by which the exchange's HTTP responses can lag behind its stream messages. */
const MAX_HTTP_LAG_MS = 2000;

/**
 * Pause in polling after a failed request. It doubles with each further failure, so as not to add
 * load to an exchange in trouble.
 */
const MIN_POLLING_PAUSE_MS = 500;
const MAX_POLLING_PAUSE_MS = 30_000;

/**
 * Live list of an account's open orders or positions. It is kept up to date only while a component
 * uses it or a listener follows it. Undefined until it has loaded.
 */
export interface PrivateList<Item> {
  use(): readonly Item[] | undefined;
  /** Returns true if the list is unknown because a request failed. */
  useHasFailed(): boolean;
  get(): readonly Item[] | undefined;
  follow(onChange: () => void): () => void;
  /** Fetches the current list, but doesn't display it. Returns null if the request fails. */
  load(): Promise<readonly Item[] | null>;
  /**
   * Like `load`, but throws if the request fails. For callers that must not mistake a failure for
   * an empty list.
   */
  loadOrThrow(): Promise<readonly Item[]>;
  /** Fetches the list and displays it. */
  reload(): Promise<void>;
  /**
   * Like `reload`, but does nothing while a request is in flight or polling is paused after a
   * failure.
   */
  poll(): void;
}

export function privateList<Item>({
  stream,
  channel,
  merge,
  load,
}: Source<Item>): PrivateList<Item> {
  /**
   * Stream messages and requests are numbered in the order in which they start. A response is
   * ignored if something newer is already displayed.
   */
  let lastStarted = 0;
  let lastDisplayed = 0;
  let pendingRequests = 0;
  /** Time of the last stream message that changed the list, in milliseconds. */
  let lastMessageAt = 0;
  const hasFailed = createStore(() => false);
  let failedAt = 0;
  let pauseMs = 0;

  function show(items: readonly Item[], number: number) {
    lastDisplayed = number;
    pauseMs = 0;
    hasFailed.setState(false, true);
    if (!deepEquals(items, store.get(channel))) store.set(channel, items);
  }

  const store: LiveStore<readonly Item[]> = new LiveStore(() =>
    stream.subscribe(channel, (frame) => {
      const items = merge(store.get(channel), frame);
      if (!items) return;
      lastMessageAt = Date.now();
      show(items, ++lastStarted);
    }),
  );

  onSessionEnd(() => {
    store.clear();
    pauseMs = 0;
    hasFailed.setState(false, true);
  });

  // The phone's own connection may have caused the earlier failures, so poll again without a pause.
  onlineManager.subscribe((isOnline) => {
    if (isOnline) pauseMs = 0;
  });

  async function fetchAndShow({ isRepeated }: { readonly isRepeated: boolean }) {
    const session = currentSession();
    const number = ++lastStarted;
    const hadRecentMessage = Date.now() - lastMessageAt < MAX_HTTP_LAG_MS;
    pendingRequests += 1;
    const items = await load().finally(() => {
      pendingRequests -= 1;
    });
    if (!isCurrentSession(session)) return;
    if (!items) {
      failedAt = Date.now();
      pauseMs = Math.min(pauseMs * 2 || MIN_POLLING_PAUSE_MS, MAX_POLLING_PAUSE_MS);
      if (!store.get(channel)) hasFailed.setState(true, true);
      return;
    }
    if (number < lastDisplayed) return;
    const displayed = store.get(channel);
    // Some items change with the price, so no two responses are equal. The second request therefore
    // compares only the number of items; otherwise it would be repeated endlessly.
    const differs = isRepeated ? items.length !== displayed?.length : !deepEquals(items, displayed);
    const isSuspect = differs && hadRecentMessage;
    // Don't remove an order that the stream has just reported: the user would place it again.
    if (!isSuspect || isRepeated || !displayed) show(items, number);
    if (!isSuspect) return;
    setTimeout(() => {
      if (isCurrentSession(session)) void fetchAndShow({ isRepeated: true });
    }, MAX_HTTP_LAG_MS);
  }

  const reload = () => fetchAndShow({ isRepeated: false });

  return {
    use: () => useLiveValue(store, channel),
    useHasFailed: () => useStore(hasFailed),
    get: () => store.get(channel),
    follow: (onChange) => store.subscribe(channel, onChange),
    load,
    async loadOrThrow() {
      const items = await load();
      if (!items) throw new Error(`Loading the list failed: ${channel}`);
      return items;
    },
    reload,
    poll() {
      const isPaused = Math.abs(Date.now() - failedAt) < pauseMs;
      if (pendingRequests === 0 && !isPaused) void reload();
    },
  };
}

interface Polling {
  /** Time between two requests. */
  readonly seconds: number;
  readonly paused: boolean;
}

/** Seconds after which a connected stream has normally sent its lists. */
const STREAM_TIMEOUT_SECONDS = 2;

/**
 * Polls the lists over HTTP while the calling page is visible and the stream is disconnected. While
 * the stream is connected, polls only lists that it hasn't sent yet.
 */
export function usePolledLists(
  stream: StreamManager,
  lists: readonly Pick<PrivateList<unknown>, 'get' | 'poll'>[],
  { seconds, paused }: Polling,
) {
  const isConnected = useStore(stream.connected);
  const pollAll = () => {
    for (const list of lists) list.poll();
  };
  useIntervalTask(seconds, pollAll, { paused: paused || isConnected });
  const pollMissing = () => {
    for (const list of lists) if (!list.get()) list.poll();
  };
  useIntervalTask(STREAM_TIMEOUT_SECONDS, pollMissing, {
    paused: paused || !isConnected,
    waitsFirst: true,
  });
}
