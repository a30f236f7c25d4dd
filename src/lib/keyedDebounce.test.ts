import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { keyedDebounce } from './keyedDebounce';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('runs only the last of several quick actions, separately for each key', () => {
  const ran: string[] = [];
  for (const action of ['first', 'second', 'third']) {
    keyedDebounce('a', 500, () => ran.push(action));
    vi.advanceTimersByTime(100);
  }
  keyedDebounce('b', 100, () => ran.push('other key'));
  vi.advanceTimersByTime(399);
  expect(ran).toEqual(['other key']);
  vi.advanceTimersByTime(1);
  expect(ran).toEqual(['other key', 'third']);
});

test('with a delay of 0, runs immediately and cancels the waiting action', () => {
  const ran: string[] = [];
  keyedDebounce('a', 500, () => ran.push('waiting'));
  keyedDebounce('a', 0, () => ran.push('now'));
  vi.runAllTimers();
  expect(ran).toEqual(['now']);
});
