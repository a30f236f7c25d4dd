/*
 * Feeds `usePaced` 50 values about 10 ms apart and checks the time between the values it lets
 * through.
 */
import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { usePaced } from './usePaced';

test('values that come in quick succession are thinned out, and the last one always arrives', async () => {
  const shown = new Map<number, number>();
  const { result, rerender } = await renderHook(
    (props) => {
      const value = usePaced(props?.value ?? 0, 200);
      if (!shown.has(value)) shown.set(value, Date.now());
      return value;
    },
    { initialProps: { value: 0 } },
  );
  for (let value = 1; value <= 50; value++) {
    await rerender({ value });
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
  await expect.poll(() => result.current).toBe(50);
  // Leaves out the initial value, which is there from the first render and not subject to the
  // pause.
  const times = [...shown.values()].slice(1);
  for (const [index, time] of times.slice(1).entries()) {
    // `times[index]` is the preceding time, as the loop starts at the second one. The 5 ms below
    // the pause allow for timer inaccuracy.
    expect(time - (times[index] ?? 0)).toBeGreaterThanOrEqual(195);
  }
  expect(times.length).toBeGreaterThan(2);
});
