import { Activity } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { FigureGrid } from './FigureGrid';
import { LabelFigure } from './LabelFigure';
import '../testing/styles';

const address = 'bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh'.repeat(2);

test.each([
  ['1.00 USDT', false],
  [address, true],
])('a value stands beside its label, or below it when it is long: %s', async (value, below) => {
  const { getByText } = await render(
    <div style={{ width: 300 }}>
      <LabelFigure wraps label="Address" value={value} />
    </div>,
  );
  const label = getByText('Address').element().getBoundingClientRect();
  const shown = getByText(value).element().getBoundingClientRect();
  expect(shown.top > label.bottom).toBe(below);
  expect(Math.round(shown.right - label.left)).toBe(300);
});

test.each([
  [undefined, '--'],
  ['', '--'],
  [0, '0'],
])('%s is shown as %s', async (value, text) => {
  const { getByRole } = await render(<LabelFigure label="Fee" value={value} />);
  await expect.element(getByRole('definition')).toHaveTextContent(text);
});

const LONG = '1,234,567,890.12345678';

test('a number that is too long for its line shrinks, and stays in one piece', async () => {
  const { getByText } = await render(
    <div style={{ width: 130 }}>
      <LabelFigure label="Available" value={LONG} />
    </div>,
  );
  const sizeOf = () => getByText(LONG).element().getBoundingClientRect();
  await expect.poll(() => sizeOf().width).toBeLessThanOrEqual(131);
  expect(sizeOf().height).toBeLessThan(20);
});

test('a number fits when its page was covered meanwhile', async () => {
  const page = (mode: 'visible' | 'hidden', value: string) => (
    <Activity mode={mode}>
      <div style={{ width: 130 }}>
        <LabelFigure label="Available" value={value} />
      </div>
    </Activity>
  );
  const { getByText, rerender } = await render(page('visible', LONG));
  await rerender(page('hidden', '1.00'));
  await rerender(page('hidden', LONG));
  await rerender(page('visible', LONG));
  const width = () => getByText(LONG).element().getBoundingClientRect().width;
  await expect.poll(width).toBeLessThanOrEqual(131);
});

test('side by side, a long number takes the line that it needs', async () => {
  const { getByText } = await render(
    <div style={{ width: 260 }}>
      <FigureGrid
        figures={[
          { label: 'Size', value: '0.5' },
          { label: 'Fee', value: '0.1' },
          { label: 'Profit', value: LONG },
        ]}
      />
    </div>,
  );
  const top = (text: string) =>
    getByText(text, { exact: true }).element().getBoundingClientRect().top;
  expect(top('0.1')).toBe(top('0.5'));
  expect(top(LONG)).toBeGreaterThan(top('0.5'));
});
