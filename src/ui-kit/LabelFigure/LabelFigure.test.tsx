import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { LabelFigure } from './LabelFigure';
import '../styles.css';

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
