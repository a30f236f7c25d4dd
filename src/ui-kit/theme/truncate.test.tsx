import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import '../styles.css';

test('truncates text without cutting off the touch area above and below it', async () => {
  const { getByRole } = await render(
    <div className="flex w-30 py-6">
      <PressableSurface className="touch-target truncate">
        Far more words than there is room for
      </PressableSurface>
    </div>,
  );
  const button = getByRole('button').element();
  const { left, right, top, bottom } = button.getBoundingClientRect();
  expect(right - left).toBeLessThanOrEqual(120);
  expect(bottom - top).toBeLessThan(30);
  const middle = (top + bottom) / 2;
  expect(document.elementFromPoint(left + 20, middle - 21)).toBe(button);
  expect(document.elementFromPoint(left + 20, middle + 21)).toBe(button);
});
