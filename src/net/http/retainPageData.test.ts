import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { HOUR, SECOND } from '@/lib/dates';
import { shortCacheTime } from './cacheTimes';
import { createQueryClient } from './createQueryClient';
import { retainPageData } from './retainPageData';

afterEach(() => vi.useRealTimers());

/** Simulates pages that use queries while no other page covers them. */
function simulatePages() {
  const client = createQueryClient();
  const stack = createStore<{ pages: { key: string }[] }>(() => ({ pages: [{ key: 'main' }] }));
  retainPageData(client, stack);
  let coverTopPage = () => {};
  return {
    /** Opens these pages. The top one displays the data with the names in `displayed`. */
    go(keys: string[], displayed: string[] = [], stayMs = HOUR) {
      stack.setState({ pages: keys.map((key) => ({ key })) });
      coverTopPage();
      const stops = displayed.map((name) => {
        const query = { queryKey: [name], queryFn: async () => name };
        const cacheTime = name === 'fee' ? shortCacheTime : {};
        return new QueryObserver(client, { ...query, ...cacheTime }).subscribe(() => {});
      });
      coverTopPage = () => {
        for (const stop of stops) stop();
      };
      return vi.advanceTimersByTimeAsync(stayMs);
    },
    cachedKeys: () =>
      client
        .getQueryCache()
        .getAll()
        .map(({ queryKey }) => queryKey[0]),
  };
}

test('keeps data while a page that has displayed it is open, except data with `shortCacheTime`', async () => {
  vi.useFakeTimers();
  const { go, cachedKeys } = simulatePages();
  await go(['main'], ['prices']);
  await go(['main', 'copy'], ['leader', 'fee']);
  await go(['main', 'copy', 'search'], ['coins']);
  expect(cachedKeys()).toEqual(['prices', 'leader', 'coins']);
  await go(['main', 'copy'], ['leader', 'fee']);
  await go(['main', 'copy', 'help'], ['questions']);
  expect(cachedKeys()).toEqual(['prices', 'leader', 'questions']);
  await go(['main'], ['prices']);
  await go(['main', 'copy again']);
  expect(cachedKeys()).toEqual(['prices']);
});

test('keeps the data of a page that was closed seconds ago', async () => {
  vi.useFakeTimers();
  const { go, cachedKeys } = simulatePages();
  await go(['main', 'copy'], ['leader'], SECOND);
  await go(['main'], [], SECOND);
  await go(['main', 'copy again'], [], SECOND);
  expect(cachedKeys()).toEqual(['leader']);
});
