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
  // Browsers throw an error if a pointer from a dispatched event is captured.
  pad.setPointerCapture = () => {};
  pad.hasPointerCapture = () => true;
  const dispatchPointer = (type: string, point: number, { pointerId = 1 } = {}) => {
    const { left, top, width } = pad.getBoundingClientRect();
    const { x = 0, y = 0 } = POINTS[point] ?? {};
    const scale = width / PAD_SIZE;
    const position = { clientX: left + x * scale, clientY: top + y * scale };
    // A pen and the hand that holds it are both primary pointers.
    const options = { ...position, pointerId, isPrimary: true, bubbles: true };
    pad.dispatchEvent(new PointerEvent(type, options));
  };

  const secondFinger = { pointerId: 2 };
  dispatchPointer('pointerdown', 0);
  dispatchPointer('pointermove', 1);
  dispatchPointer('pointermove', 8, secondFinger);
  dispatchPointer('pointerup', 8, secondFinger);
  expect(onDrawn).not.toHaveBeenCalled();
  dispatchPointer('pointercancel', 1);
  expect(onDrawn).not.toHaveBeenCalled();

  dispatchPointer('pointerdown', 0);
  dispatchPointer('pointermove', 1);
  dispatchPointer('pointerdown', 8, secondFinger);
  dispatchPointer('pointermove', 8, secondFinger);
  dispatchPointer('pointermove', 2);
  dispatchPointer('pointerup', 2);
  expect(onDrawn).toHaveBeenLastCalledWith([0, 1, 2]);

  // The pad ignores input until `onDrawn` has returned.
  await new Promise((done) => setTimeout(done));
  // The first finger rests beside the pad.
  dispatchPointer('pointerdown', 3, secondFinger);
  dispatchPointer('pointermove', 4, secondFinger);
  dispatchPointer('pointerup', 4, secondFinger);
  expect(onDrawn).toHaveBeenLastCalledWith([3, 4]);
  expect(onDrawn).toHaveBeenCalledTimes(2);
});
