import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import { GesturePad } from './GesturePad';
import { PAD_SIZE, POINTS } from './patternPoints';

test('submits a pattern only when the finger that draws it is lifted', async () => {
  await resetKvStore();
  const onDrawn = vi.fn(() => true);
  const screen = await render(<GesturePad label="Pattern" onDrawn={onDrawn} />);
  const pad = screen.getByRole('application', { name: 'Pattern' }).element();
  // Captures only pointers that the browser itself has reported.
  pad.setPointerCapture = () => {};
  const send = (type: string, point: number, isPrimary = true) => {
    const { left, top, width } = pad.getBoundingClientRect();
    const { x = 0, y = 0 } = POINTS[point] ?? {};
    const scale = width / PAD_SIZE;
    const position = { clientX: left + x * scale, clientY: top + y * scale };
    pad.dispatchEvent(new PointerEvent(type, { ...position, isPrimary, bubbles: true }));
  };

  send('pointerdown', 0);
  send('pointermove', 1);
  send('pointermove', 8, false);
  send('pointerup', 8, false);
  expect(onDrawn).not.toHaveBeenCalled();
  send('pointercancel', 1);
  expect(onDrawn).not.toHaveBeenCalled();

  send('pointerdown', 0);
  send('pointermove', 1);
  send('pointermove', 8, false);
  send('pointermove', 2);
  send('pointerup', 2);
  expect(onDrawn).toHaveBeenCalledExactlyOnceWith([0, 1, 2]);
});
