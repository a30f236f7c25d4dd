import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useIsRowSteady } from './useIsRowSteady';

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

test('ignores quick taps on a row that has moved up, until the user pauses', async () => {
  const { result, rerender } = await renderHook((ids?: string[]) => useIsRowSteady(ids ?? []), {
    initialProps: ['first', 'second', 'third'],
  });
  expect(result.current('first')).toBe(true);
  await rerender(['second', 'third']);
  for (let tap = 0; tap < 5; tap++) {
    expect(result.current('second')).toBe(false);
    await pause(150);
  }
  await pause(450);
  expect(result.current('second')).toBe(true);
});
