import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import '../styles.css';
import { PercentStepSlider } from './PercentStepSlider';

const onChange = vi.fn();

function StatefulSlider({ start = 0, disabled = false, dir = 'ltr' }) {
  const [value, setValue] = useState(start);
  const change = (next: number) => {
    onChange(next);
    setValue(next);
  };
  return (
    <div dir={dir} style={{ width: 316 }}>
      <PercentStepSlider label="Share" value={value} onChange={change} disabled={disabled} />
      <input aria-label="Amount" />
    </div>
  );
}

/**
 * Returns the position of a percentage on the track, which is 300 pixels wide and starts 8 pixels
 * from the edge.
 */
const positionOf = (percent: number) => ({ x: 8 + percent * 3, y: 16 });

beforeEach(async () => {
  await resetKvStore();
  onChange.mockClear();
});

test('selects the nearest mark on a tap, and the value under the finger after a drag', async () => {
  const screen = await render(<StatefulSlider />);
  const thumb = screen.getByRole('slider', { name: 'Share' });
  const slider = screen.container.querySelector('.slider') as HTMLElement;

  await userEvent.click(slider, { position: positionOf(60) });
  expect(onChange.mock.calls).toEqual([[50]]);

  await screen.getByLabelText('Amount').click();
  await userEvent.dragAndDrop(slider, slider, {
    sourcePosition: positionOf(50),
    targetPosition: positionOf(61),
  });
  await expect.element(thumb).toHaveAttribute('aria-valuetext', '61%');
  // Each value is reported only once.
  expect(new Set(onChange.mock.calls.flat()).size).toBe(onChange.mock.calls.length);
  await expect.element(screen.getByLabelText('Amount')).not.toHaveFocus();
});

test('selects the displayed value on a tap, as the typed amount may differ from it', async () => {
  const screen = await render(<StatefulSlider start={50.4} />);
  const slider = screen.container.querySelector('.slider') as HTMLElement;
  await userEvent.click(slider, { position: positionOf(50) });
  expect(onChange).toHaveBeenCalledExactlyOnceWith(50);
});

test('starts at the right on a right-to-left page', async () => {
  const screen = await render(<StatefulSlider dir="rtl" />);
  const slider = screen.container.querySelector('.slider') as HTMLElement;
  await userEvent.click(slider, { position: positionOf(0) });
  expect(onChange).toHaveBeenCalledExactlyOnceWith(100);
});

test('shows a value beyond the limits at the end of the track, and ignores taps while disabled', async () => {
  const screen = await render(<StatefulSlider start={150} disabled />);
  const slider = screen.container.querySelector('.slider') as HTMLElement;
  await expect.element(screen.getByRole('slider')).toHaveValue('100');
  await userEvent.click(slider, { position: positionOf(25), force: true });
  expect(onChange).not.toHaveBeenCalled();
});
