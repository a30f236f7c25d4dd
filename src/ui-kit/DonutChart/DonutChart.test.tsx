/*
 * Taps a rendered ring at fixed points and checks which names are reported.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { DonutChart } from './DonutChart';
import '../styles.css';

/**
 * The zero value is left out of the ring, so the segments start at 0, 0.5 and 0.75.
 */
const segments = [
  { name: 'BTC', value: 50, colour: 'red' },
  { name: 'none', value: 0, colour: 'blue' },
  { name: 'ETH', value: 25, colour: 'green' },
  { name: 'SOL', value: 25, colour: 'blue' },
];

test('selects the tapped segment of the ring, and ignores taps in the middle', async () => {
  const onSelect = vi.fn();
  const { getByRole } = await render(
    <DonutChart label="Coins" segments={segments} size={200} thickness={20} onSelect={onSelect} />,
  );
  const tap = (x: number, y: number) => getByRole('img').click({ position: { x, y } });
  // The hole has a radius of 100 - 20 - 10 = 70. This point is 80 to the right of the centre and
  // 10 above it, about 0.23 of the way round.
  await tap(180, 90);
  await tap(60, 170);
  await tap(20, 60);
  await tap(100, 100);
  expect(onSelect.mock.calls).toEqual([['BTC'], ['ETH'], ['SOL']]);
});
