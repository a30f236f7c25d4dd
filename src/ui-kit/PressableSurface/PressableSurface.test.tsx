import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import { PressableSurface } from './PressableSurface';
import '../styles.css';

async function renderButton() {
  const onClick = vi.fn();
  const onLongPress = vi.fn();
  const { getByRole } = await render(
    <PressableSurface onClick={onClick} onLongPress={onLongPress} style={{ height: 100 }}>
      7
    </PressableSurface>,
  );
  const button = getByRole('button').element() as HTMLButtonElement;
  return {
    button,
    onClick,
    onLongPress,
    highlight: () => Number(getComputedStyle(button, '::after').opacity),
  };
}

test('fades in the highlight completely even on a quick tap, then fades it out', async () => {
  const { button, onClick, highlight } = await renderButton();
  const opacities: number[] = [];
  const watch = setInterval(() => opacities.push(highlight()));
  await drag([centrePointOf(button)]);
  await expect.poll(() => Math.max(...opacities)).toBe(0.1);
  // A browser with a mouse shows a fainter highlight where the last tap was.
  await expect.poll(highlight).toBeLessThanOrEqual(0.05);
  clearInterval(watch);
  expect(onClick).toHaveBeenCalledOnce();
});

test('calls only `onLongPress` if the finger stays, and `onClick` when Enter is pressed afterwards', async () => {
  const { button, onClick, onLongPress } = await renderButton();
  await drag([centrePointOf(button)], { pause: 600 });
  expect(onLongPress).toHaveBeenCalledOnce();
  await new Promise((done) => setTimeout(done, 50));
  expect(onClick).not.toHaveBeenCalled();
  button.focus();
  await userEvent.keyboard('{Enter}');
  expect(onClick).toHaveBeenCalledOnce();
});
