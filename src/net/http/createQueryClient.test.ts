import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { type ApiResult, dataOrThrow, failure } from './ApiResult';
import { createQueryClient } from './createQueryClient';

afterEach(() => vi.useRealTimers());

test.each([
  ['a lost connection', failure('-1', '网络请求失败'), 3],
  ['a server in trouble', failure('502', 'Bad Gateway'), 3],
  ['a refusal', failure('10001', 'Parameter error'), 1],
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

test('an answer without data is an error unless it stands for something', () => {
  const answer = <T>(data: T | null): ApiResult<T> => ({ ...failure('200', ''), data });
  expect(dataOrThrow(answer(['order']))).toEqual(['order']);
  expect(dataOrThrow(answer<string[]>(null), [])).toEqual([]);
  expect(dataOrThrow(answer(null), null)).toBeNull();
  expect(() => dataOrThrow(answer(null))).toThrow('数据解析错误');
});
