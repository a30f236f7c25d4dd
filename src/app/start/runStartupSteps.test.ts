import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { runStartupSteps } from './runStartupSteps';

const lines: string[] = [];

beforeEach(() => {
  lines.length = 0;
  vi.useFakeTimers();
  const recordLine = (text: string) => {
    lines.push(text.split('\n')[0] ?? '');
  };
  vi.spyOn(console, 'debug').mockImplementation(recordLine);
  vi.spyOn(console, 'warn').mockImplementation(recordLine);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('gives up a hanging step after its timeout, without delaying the others', async () => {
  const run = runStartupSteps([
    { name: 'hangs', action: () => new Promise(() => {}) },
    { name: 'quick', action: async () => {} },
  ]);
  await vi.advanceTimersByTimeAsync(0);
  expect(lines).toContain('Initialization end [quick]');
  await vi.advanceTimersByTimeAsync(10_000);
  await run;
  expect(lines.at(-1)).toMatch(/^Initialization failed \[hangs\]/);
});

it('retries a failing step after one and two seconds, then gives up', async () => {
  const starts: number[] = [];
  const startedAt = Date.now();
  const run = runStartupSteps([
    {
      name: 'links',
      retries: 2,
      action: async () => {
        starts.push(Date.now() - startedAt);
        throw new Error('The step failed');
      },
    },
  ]);
  await vi.runAllTimersAsync();
  await run;
  expect(starts).toEqual([0, 1000, 3000]);
  expect(lines.filter((line) => line.startsWith('Initialization failed'))).toHaveLength(1);
});
