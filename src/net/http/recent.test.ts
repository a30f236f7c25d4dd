import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from './createQueryClient';
import { reloadRecent, soonForgotten } from './recent';

afterEach(() => vi.useRealTimers());

test('a covered page keeps its data, but nothing that money would leave with', async () => {
  vi.useFakeTimers();
  const client = createQueryClient();
  const queries = [
    { queryKey: ['leader'], queryFn: async () => 'Ann' },
    { ...soonForgotten, queryKey: ['fee'], queryFn: async () => '1' },
  ];
  const stops = queries.map((query) => new QueryObserver(client, query).subscribe(() => {}));
  const known = () => queries.map(({ queryKey }) => client.getQueryData(queryKey));
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(known()).toEqual(['Ann', '1']);
  for (const stop of stops) stop();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(known()).toEqual(['Ann', '1']);
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(known()).toEqual(['Ann', undefined]);
});

test('after a change what was seen long ago waits until it is seen again', async () => {
  vi.useFakeTimers();
  const client = createQueryClient();
  const ask = (coin: string) => ({ queryKey: ['coins', coin], queryFn: vi.fn(async () => coin) });
  const [old, recent] = [ask('SOL'), ask('BTC')];
  await client.fetchQuery(old);
  await vi.advanceTimersByTimeAsync(3_600_000);
  await client.fetchQuery(recent);
  await reloadRecent(client, { queryKey: ['coins'] });
  expect(recent.queryFn).toHaveBeenCalledTimes(2);
  expect(old.queryFn).toHaveBeenCalledTimes(1);
  await client.fetchQuery({ ...old, staleTime: Number.POSITIVE_INFINITY });
  expect(old.queryFn).toHaveBeenCalledTimes(2);
});
