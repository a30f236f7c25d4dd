/*
 * Feeds `useThrottled` 50 values about 10 ms apart and counts the different values it returns.
 */
import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useThrottled } from './useThrottled';

test('skips values that change too quickly, but always shows the last one', async () => {
  const displayed = new Set<number>();
  const { result, rerender } = await renderHook(
    (props) => {
      const value = useThrottled(props?.value ?? 0, 200);
      displayed.add(value);
      return value;
    },
    { initialProps: { value: 0 } },
  );
  const start = Date.now();
  for (let value = 1; value <= 50; value++) {
    await rerender({ value });
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
  await expect.poll(() => result.current).toBe(50);
  const intervals = (Date.now() - start) / 200;
  // The two extra values are the initial one and the first change, which isn't delayed. After 600
  // ms, for example, three intervals allow five values.
  expect(displayed.size).toBeLessThanOrEqual(intervals + 2);
  expect(displayed.size).toBeGreaterThan(3);
});
