import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { type ApiResult, dataOrThrow, failure } from './ApiResult';
import { askedOften } from './askUnseen';
import { askFailedAgain, createQueryClient } from './createQueryClient';

afterEach(() => vi.useRealTimers());

test.each([
  ['a lost connection', failure('-1', '网络请求失败'), 3],
  ['a server in trouble', failure('502', 'Bad Gateway'), 3],
  ['a refusal', failure('10001', 'Parameter error'), 1],
  ['a long wait for nothing', { ...failure('-1', '网络请求失败'), tookLong: true }, 1],
])('%s', async (_name, result, attempts) => {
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
});

test.each([
  ['has never come', undefined],
  ['could not be brought up to date', 'old'],
])(
  'what %s is asked for ever less often, and at once again after an answer',
  async (_name, data) => {
    vi.useFakeTimers();
    const client = createQueryClient();
    let answer = failure('10001', 'Busy') as ApiResult<string>;
    const queryFn = vi.fn(async () => dataOrThrow(answer));
    const options = { queryKey: ['orders'], queryFn, retry: false };
    if (data) client.setQueryData(options.queryKey, data, { updatedAt: 1 });
    const observer = new QueryObserver(client, options);
    const stop = observer.subscribe(() => {});
    const asked = async (seconds: number) => {
      queryFn.mockClear();
      for (let second = 0; second < seconds; second += 5) {
        await vi.advanceTimersByTimeAsync(5_000);
        askFailedAgain(client);
      }
      return queryFn.mock.calls.length;
    };
    expect(await asked(40)).toBe(3);
    expect(await asked(400)).toBe(10);

    answer = { ...failure('200', ''), data: 'new' };
    await asked(40);
    expect(observer.getCurrentResult().data).toBe('new');
    expect(await asked(40)).toBe(0);

    answer = failure('10001', 'Busy');
    await observer.refetch();
    expect(await asked(5)).toBe(1);
    stop();
  },
);

test('what the next tap depends on is asked for every ten seconds', async () => {
  vi.useFakeTimers();
  const client = createQueryClient();
  const queryFn = vi.fn(() => Promise.reject(new Error('Busy')));
  const options = { ...askedOften, queryKey: ['settings'], queryFn, retry: false };
  const stop = new QueryObserver(client, options).subscribe(() => {});
  for (let second = 0; second < 100; second += 5) {
    await vi.advanceTimersByTimeAsync(5_000);
    askFailedAgain(client);
  }
  expect(queryFn.mock.calls.length).toBeGreaterThanOrEqual(10);
  stop();
});

test('an answer without data is an error unless it stands for something', () => {
  const answer = <T>(data: T | null): ApiResult<T> => ({ ...failure('200', ''), data });
  expect(dataOrThrow(answer(['order']))).toEqual(['order']);
  expect(dataOrThrow(answer<string[]>(null), [])).toEqual([]);
  expect(dataOrThrow(answer(null), null)).toBeNull();
  expect(() => dataOrThrow(answer(null))).toThrow('数据解析错误');
});

test('a try that hangs is followed by the next as soon as it is over', async () => {
  vi.useFakeTimers();
  const client = createQueryClient();
  const hangs = () =>
    new Promise((_, reject) => setTimeout(() => reject(new Error('late')), 15_000));
  const queryFn = vi
    .fn(async (): Promise<unknown> => 'new')
    .mockRejectedValueOnce(new Error('lost'))
    .mockImplementationOnce(hangs);
  const options = { queryKey: ['orders'], queryFn, retry: false };
  const observer = new QueryObserver(client, options);
  const stop = observer.subscribe(() => {});
  for (let second = 0; second < 30; second += 5) {
    await vi.advanceTimersByTimeAsync(5_000);
    askFailedAgain(client);
  }
  await vi.advanceTimersByTimeAsync(0);
  expect(observer.getCurrentResult().data).toBe('new');
  stop();
});
