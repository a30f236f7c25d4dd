/*
 * Checks the text of the countdown around its limits, and that it ticks by the clock it is given.
 * The time is fixed, so each expected text is exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { DAY } from '@/lib/dates';
import { Countdown } from './Countdown';

const NOW = Date.UTC(2025, 5, 1);

// `setTimeout` stays real, because `expect.poll` needs it to try again.
beforeEach(
  () => void vi.useFakeTimers({ now: NOW, toFake: ['Date', 'setInterval', 'clearInterval'] }),
);
afterEach(() => void vi.useRealTimers());

// Started seconds are dropped: 93,784,999 ms count as 93,784 s. With 500 ms left it still shows
// zeros, and only at 0 does it disappear.
test.each([
  [93_784_999, '01D02:03:04'],
  [100 * DAY, '100D00:00:00'],
  [500, '00D00:00:00'],
  [0, ''],
  [-1, ''],
])('%i milliseconds before the end, shows "%s"', async (remaining, expected) => {
  const { container } = await render(<Countdown until={NOW + remaining} />);
  expect(container.textContent).toBe(expected);
});

test('uses the given clock, and stops its timer at the end', async () => {
  // A second behind the device, so 1000 ms become 2 seconds and the end comes after two ticks.
  const slowClock = () => Date.now() - 1000;
  const { container } = await render(<Countdown until={NOW + 1000} now={slowClock} />);
  expect(container.textContent).toBe('00D00:00:02');
  vi.advanceTimersByTime(1000);
  await expect.poll(() => container.textContent).toBe('00D00:00:01');
  vi.advanceTimersByTime(1000);
  await expect.poll(() => container.textContent).toBe('');
  expect(vi.getTimerCount()).toBe(0);
});
