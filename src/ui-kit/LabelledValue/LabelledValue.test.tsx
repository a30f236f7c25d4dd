import { Activity } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { LabelledValue } from './LabelledValue';
import { LabelledValueGrid } from './LabelledValueGrid';
import '../testing/styles';

const address = 'bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh'.repeat(2);

test.each([
  ['1.00 USDT', false],
  [address, true],
])('shows a value beside its label, or below it if it is long: %s', async (value, below) => {
  const { getByText } = await render(
    <div style={{ width: 300 }}>
      <LabelledValue wraps label="Address" value={value} />
    </div>,
  );
  const labelBox = getByText('Address').element().getBoundingClientRect();
  const valueBox = getByText(value).element().getBoundingClientRect();
  expect(valueBox.top > labelBox.bottom).toBe(below);
  expect(Math.round(valueBox.right - labelBox.left)).toBe(300);
});

test.each([
  [undefined, '--'],
  ['', '--'],
  [0, '0'],
])('shows the value %s as %s', async (value, text) => {
  const { getByRole } = await render(<LabelledValue label="Fee" value={value} />);
  await expect.element(getByRole('definition')).toHaveTextContent(text);
});

const LONG = '1,234,567,890.12345678';

test('shrinks a number that is too long for its line, instead of breaking it', async () => {
  const { getByText } = await render(
    <div style={{ width: 130 }}>
      <LabelledValue label="Available" value={LONG} />
    </div>,
  );
  const numberBox = () => getByText(LONG).element().getBoundingClientRect();
  await expect.poll(() => numberBox().width).toBeLessThanOrEqual(131);
  expect(numberBox().height).toBeLessThan(20);
});

test('shrinks a long number that has changed while its page was covered', async () => {
  const page = (mode: 'visible' | 'hidden', value: string) => (
    <Activity mode={mode}>
      <div style={{ width: 130 }}>
        <LabelledValue label="Available" value={value} />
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

test('gives a long number in a grid a row of its own', async () => {
  const { getByText } = await render(
    <div style={{ width: 260 }}>
      <LabelledValueGrid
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
