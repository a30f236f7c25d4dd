/*
 * Checks how failed queries recover on the client from `createQueryClient`, through its own quick
 * retries and through `retryFailedQueries`, and what `dataOrThrow` makes of missing data. The
 * recovery tests subscribe an observer to make the query active and step a fake clock. Those for
 * `retryFailedQueries` turn the quick retries off, so that they don't add to its requests.
 */
import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { type ApiResult, dataOrThrow, failure } from './ApiResult';
import { createQueryClient, retryFailedQueries } from './createQueryClient';
import { retryFrequently } from './retryInBackground';

afterEach(() => vi.useRealTimers());

// The client retries while fewer than two failures came before, so 3 attempts are the first one
// and two repeats. A refusal, or a lost connection with `tookLong`, ends after 1.
test.each([
  ['a lost connection', failure('-1', '网络请求失败'), 3],
  ['a server error', failure('502', 'Bad Gateway'), 3],
  ['a refusal', failure('10001', 'Parameter error'), 1],
  ['a long wait without a response', { ...failure('-1', '网络请求失败'), tookLong: true }, 1],
])(
  'after %s, repeats a request only if another attempt may help',
  async (_name, result, attempts) => {
    vi.useFakeTimers();
    const queryFn = vi.fn(async () => dataOrThrow(result));
    const observer = new QueryObserver(createQueryClient(), { queryKey: ['orders'], queryFn });
    const stop = observer.subscribe(() => {});
    await vi.advanceTimersByTimeAsync(60_000);
    expect(queryFn).toHaveBeenCalledTimes(attempts);
    expect(observer.getCurrentResult().error).toMatchObject({
      message: `Request Error: ${result.msg}`,
      msg: result.msg,
    });
    stop();
  },
);

test.each([
  ['was never loaded', undefined],
  ["couldn't be refreshed", 'old'],
])(
  'retries data that %s at growing intervals, which start again at the shortest after a success',
  async (_name, data) => {
    vi.useFakeTimers();
    const client = createQueryClient();
    let result = failure('10001', 'Busy') as ApiResult<string>;
    const queryFn = vi.fn(async () => dataOrThrow(result));
    const options = { queryKey: ['orders'], queryFn, retry: false };
    // A date in 1970 makes the old data stale, so subscribing sends a request. Data set with the
    // current time would count as fresh and send none.
    if (data) client.setQueryData(options.queryKey, data, { updatedAt: 1 });
    const observer = new QueryObserver(client, options);
    const stop = observer.subscribe(() => {});
    const countRequests = async (seconds: number) => {
      queryFn.mockClear();
      for (let second = 0; second < seconds; second += 5) {
        await vi.advanceTimersByTimeAsync(5_000);
        retryFailedQueries(client);
      }
      return queryFn.mock.calls.length;
    };
    // Waits of 5, 10 and 20 seconds put attempts at 5, 15 and 35. After that one comes every 40
    // seconds: 75, 115 and so on up to 435 make 10.
    expect(await countRequests(40)).toBe(3);
    expect(await countRequests(400)).toBe(10);

    result = { ...failure('200', ''), data: 'new' };
    // The next attempt is due at 475 seconds, within this span from 440 to 480.
    await countRequests(40);
    expect(observer.getCurrentResult().data).toBe('new');
    expect(await countRequests(40)).toBe(0);

    result = failure('10001', 'Busy');
    // `countRequests` clears the mock first, so this call isn't counted. If the wait were still 40
    // seconds, the following 5 would bring no request.
    await observer.refetch();
    expect(await countRequests(5)).toBe(1);
    stop();
  },
);

test('repeats a query with `retryFrequently` every ten seconds', async () => {
  vi.useFakeTimers();
  const client = createQueryClient();
  const queryFn = vi.fn(() => Promise.reject(new Error('Busy')));
  const options = { ...retryFrequently, queryKey: ['settings'], queryFn, retry: false };
  const stop = new QueryObserver(client, options).subscribe(() => {});
  for (let second = 0; second < 100; second += 5) {
    await vi.advanceTimersByTimeAsync(5_000);
    retryFailedQueries(client);
  }
  // With waits that double up to 40 seconds there would be just 5 calls, at 0, 5, 15, 35 and 75.
  expect(queryFn.mock.calls.length).toBeGreaterThanOrEqual(10);
  stop();
});

test('treats a response without data as an error, unless there is a default', () => {
  const success = <T>(data: T | null): ApiResult<T> => ({ ...failure('200', ''), data });
  expect(dataOrThrow(success(['order']))).toEqual(['order']);
  expect(dataOrThrow(success<string[]>(null), [])).toEqual([]);
  expect(dataOrThrow(success(null), null)).toBeNull();
  expect(() => dataOrThrow(success(null))).toThrow('数据解析错误');
});

test('starts the next attempt as soon as a hanging one has failed', async () => {
  vi.useFakeTimers();
  const client = createQueryClient();
  const failLate = () =>
    new Promise((_, reject) => setTimeout(() => reject(new Error('late')), 15_000));
  // The first request fails at once, the second hangs from second 5 to 20, and later ones succeed.
  // The passes at 20, 25 and 30 are left to start the third.
  const queryFn = vi
    .fn(async (): Promise<unknown> => 'new')
    .mockRejectedValueOnce(new Error('lost'))
    .mockImplementationOnce(failLate);
  const options = { queryKey: ['orders'], queryFn, retry: false };
  const observer = new QueryObserver(client, options);
  const stop = observer.subscribe(() => {});
  for (let second = 0; second < 30; second += 5) {
    await vi.advanceTimersByTimeAsync(5_000);
    retryFailedQueries(client);
  }
  await vi.advanceTimersByTimeAsync(0);
  expect(observer.getCurrentResult().data).toBe('new');
  stop();
});
