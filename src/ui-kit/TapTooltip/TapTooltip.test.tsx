/*
 * Tests when the tooltip opens and closes, with real touches but a fake clock. `open` renders a
 * tooltip, taps it and waits for the text, then returns the tap so that a test can repeat it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '../styles.css';
import { centrePointOf, drag } from '../testing/drag';
import { TapTooltip } from './TapTooltip';

// The fake clock also moves on with real time, so that polling still works between the jumps.
beforeEach(() => vi.useFakeTimers({ shouldAdvanceTime: true }));
afterEach(() => vi.useRealTimers());

const bubble = () => expect.element(page.getByText('Paid daily'));

async function open() {
  await render(
    <div className="p-20">
      <TapTooltip message="Paid daily">APR</TapTooltip>
    </div>,
  );
  const tap = () => drag([centrePointOf(page.getByRole('button', { name: 'APR' }).element())]);
  await tap();
  await bubble().toBeVisible();
  return tap;
}

test('displays the text for three seconds, and for three more after another tap', async () => {
  const tap = await open();
  // The second tap comes after 2 seconds. At 4 seconds the first timer would be over, but the new
  // one has run for only 2; another 1.5 seconds exceed its 3.
  vi.advanceTimersByTime(2000);
  await tap();
  vi.advanceTimersByTime(2000);
  await bubble().toBeVisible();
  vi.advanceTimersByTime(1500);
  await bubble().not.toBeInTheDocument();
});

test('closes immediately when the user touches the screen elsewhere', async () => {
  await open();
  await drag([{ x: 300, y: 600 }]);
  await bubble().not.toBeInTheDocument();
});

test('is not tappable without a text', async () => {
  await render(<TapTooltip message="">APR</TapTooltip>);
  await expect.element(page.getByText('APR')).toBeVisible();
  await expect.element(page.getByRole('button')).not.toBeInTheDocument();
});
