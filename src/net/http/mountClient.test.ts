import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { HOUR, SECOND } from '@/lib/dates';
import { createQueryClient } from './createQueryClient';
import { mountClient } from './mountClient';
import { soonForgotten } from './recent';

afterEach(() => vi.useRealTimers());

/** Pages that each show some answers, as long as nothing covers them. */
function openPages() {
  const client = createQueryClient();
  const stack = createStore<{ pages: { key: string }[] }>(() => ({ pages: [{ key: 'main' }] }));
  mountClient(client, stack);
  let cover = () => {};
  return {
    go(keys: string[], shown: string[] = [], stay = HOUR) {
      stack.setState({ pages: keys.map((key) => ({ key })) });
      cover();
      const stops = shown.map((name) => {
        const query = { queryKey: [name], queryFn: async () => name };
        const special = name === 'fee' ? soonForgotten : {};
        return new QueryObserver(client, { ...query, ...special }).subscribe(() => {});
      });
      cover = () => {
        for (const stop of stops) stop();
      };
      return vi.advanceTimersByTimeAsync(stay);
    },
    known: () =>
      client
        .getQueryCache()
        .getAll()
        .map(({ queryKey }) => queryKey[0]),
  };
}

test('an answer stays while a page is open that has shown it, unless money leaves with it', async () => {
  vi.useFakeTimers();
  const { go, known } = openPages();
  await go(['main'], ['prices']);
  await go(['main', 'copy'], ['leader', 'fee']);
  await go(['main', 'copy', 'search'], ['coins']);
  expect(known()).toEqual(['prices', 'leader', 'coins']);
  await go(['main', 'copy'], ['leader', 'fee']);
  await go(['main', 'copy', 'help'], ['questions']);
  expect(known()).toEqual(['prices', 'leader', 'questions']);
  await go(['main'], ['prices']);
  await go(['main', 'copy anew']);
  expect(known()).toEqual(['prices']);
});

test('what was shown a moment ago is there at once', async () => {
  vi.useFakeTimers();
  const { go, known } = openPages();
  await go(['main', 'copy'], ['leader'], SECOND);
  await go(['main'], [], SECOND);
  await go(['main', 'copy anew'], [], SECOND);
  expect(known()).toEqual(['leader']);
});
