/*
 * Renders the chart in a real browser, as the touched day depends on measured widths and the
 * clamped area on drawn geometry. The tests cover the touch tooltip, the labels on both axes, the
 * empty state and the filled area.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '../styles.css';
import { ValueSeriesChart } from './ValueSeriesChart';

/**
 * "abc" can't be parsed, and has to count as zero instead of breaking the chart.
 */
const points = ['-1234.567', '10', 'abc', '2500', '0'].map((value, day) => ({
  date: `2025-06-0${day + 1}`,
  value,
}));

/** The curve starts after the labels of the value axis, which are about 45 pixels wide. */
const touchAt = (x: number) =>
  page.getByRole('img', { name: 'Profit' }).hover({ position: { x, y: 60 } });

// Of the 345 pixels, about 300 remain for the curve, so the five days are about 75 apart. A touch
// at 200 is about 155 into the curve, and 155 / 75 rounds to day 2, which is 2025-06-03.
test('shows the value of the nearest day while the chart is touched', async () => {
  const { getByText } = await render(
    <div style={{ width: 345 }}>
      <ValueSeriesChart label="Profit" points={points} />
      <p>below</p>
    </div>,
  );
  await touchAt(60);
  // The digits after the second decimal are cut off, not rounded: -1234.567 would round to
  // -1234.57.
  await expect.element(getByText('-1234.56')).toHaveClass(/text-fall/);
  await expect.element(getByText('2025-06-01')).toBeVisible();
  await touchAt(200);
  // The axis has a mark at zero as well, so the text is looked for in the box around the date.
  await expect.element(getByText('2025-06-03').element().parentElement).toHaveTextContent(/0\.00/);
  await touchAt(344);
  await expect.element(getByText('2025-06-05')).toBeVisible();
  await getByText('below').hover();
  await expect.poll(() => getByText('2025-06-05').elements()).toEqual([]);
});

// 13 days / 6 labels rounds up to a label every 3 days, which gives five. The axis runs from -1000
// to 3000 because of the margin below zero, and its marks in thousands have no percent sign.
test('labels at most six days, and shortens thousands to "K"', async () => {
  const month = Array.from({ length: 13 }, (_, day) => ({
    date: `2025-06-${String(day + 1).padStart(2, '0')}`,
    value: String(day * 200),
  }));
  const { container } = await render(<ValueSeriesChart percent label="Profit" points={month} />);
  expect(container.textContent).toBe('3.00K2.00K1.00K0%-1.00K06/0106/0406/0706/1006/13');
});

test('shows "--" if there are no days', async () => {
  const { container } = await render(<ValueSeriesChart label="Profit" points={[]} />);
  expect(container.textContent).toBe('--');
});

// The axis spans only -705 to -699, so zero lies far above the chart. The area must stop at the
// top edge, where y is 0.
test('keeps the filled area inside the chart if all values are far below zero', async () => {
  const losses = points.map(({ date }, day) => ({ date, value: String(-700 - day) }));
  const { container } = await render(<ValueSeriesChart label="Profit" points={losses} />);
  const area = container.querySelector<SVGPathElement>('path[fill^="url"]');
  expect(area?.getBBox().y).toBe(0);
});
