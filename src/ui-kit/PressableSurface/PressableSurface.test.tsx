import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import { PressableSurface } from './PressableSurface';
import '../styles.css';

async function open() {
  const onClick = vi.fn();
  const onLongPress = vi.fn();
  const { getByRole } = await render(
    <PressableSurface onClick={onClick} onLongPress={onLongPress} style={{ height: 100 }}>
      7
    </PressableSurface>,
  );
  const key = getByRole('button').element();
  return {
    key,
    onClick,
    onLongPress,
    highlight: () => Number(getComputedStyle(key, '::after').opacity),
  };
}

test('fades in the highlight completely even on a quick tap, then fades it out', async () => {
  const { key, onClick, highlight } = await open();
  const seen: number[] = [];
  const watch = setInterval(() => seen.push(highlight()));
  await drag([centrePointOf(key)]);
  await expect.poll(() => Math.max(...seen)).toBe(0.1);
  // A browser with a mouse shows a fainter highlight where the last tap was.
  await expect.poll(highlight).toBeLessThanOrEqual(0.05);
  clearInterval(watch);
  expect(onClick).toHaveBeenCalledOnce();
});

test('calls only `onLongPress` if the finger stays', async () => {
  const { key, onClick, onLongPress } = await open();
  await drag([centrePointOf(key)], { pause: 600 });
  expect(onLongPress).toHaveBeenCalledOnce();
  await new Promise((done) => setTimeout(done, 50));
  expect(onClick).not.toHaveBeenCalled();
});
