import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { setNumberSymbols } from '@/lib/numbers';
import { toastStore } from '../Toast/showToast';
import { compose } from '../testing/compose';
import { AmountField } from './AmountField';
import '../testing/styles';

afterEach(() => setNumberSymbols({}));

const onChange = vi.fn();

function Owned({ start = '' }) {
  const [value, setValue] = useState(start);
  const change = (next: string) => {
    onChange(next);
    setValue(next);
  };
  return (
    <AmountField
      label="Amount"
      value={value}
      onChange={change}
      decimals={2}
      action={{ label: 'All', onClick: () => setValue('1250.5') }}
    />
  );
}

async function show(start?: string) {
  onChange.mockClear();
  const screen = await render(<Owned start={start} />);
  const field = screen.getByLabelText('Amount');
  const caret = () => (field.element() as HTMLInputElement).selectionStart;
  return { screen, field, caret };
}

test('shows what is typed and reports what it is worth', async () => {
  const { field } = await show();
  await userEvent.type(field, '.5x07');
  await expect.element(field).toHaveValue('.50');
  expect(onChange.mock.calls).toEqual([['0.5']]);
});

test('an unfinished fraction goes when the field is left', async () => {
  const { field } = await show();
  await userEvent.type(field, '12.');
  await expect.element(field).toHaveValue('12.');
  await userEvent.tab();
  await expect.element(field).toHaveValue('12');
});

test('writes amounts the way the device does, inside and out', async () => {
  setNumberSymbols({ decimalSeparator: ',' });
  const { screen, field } = await show('0.25');
  await expect.element(field).toHaveValue('0,25');
  await screen.getByRole('button', { name: 'All' }).click();
  await expect.element(field).toHaveValue('1250,5');
  await userEvent.fill(field, '');
  await userEvent.type(field, '3.5');
  await expect.element(field).toHaveValue('3,5');
  expect(onChange).toHaveBeenLastCalledWith('3.5');
});

test.each([
  ['12k', '12000'],
  ['1.234 ETH', '1234'],
])('what is typed after an unclear %s takes its place', async (text, keys) => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await show('1250.5');
  const { getByText } = await render(<p>{text}</p>);
  await userEvent.tripleClick(getByText(text));
  await userEvent.copy();
  await userEvent.tripleClick(field);
  await userEvent.paste();
  await expect.element(field).toHaveValue('1250,5');
  expect(toastStore.getState().toast?.text).toBe(
    '无法确定这是哪个数字，请手动输入，不要加千位分隔符',
  );
  await userEvent.keyboard(keys);
  await expect.element(field).toHaveValue(keys);
});

test('also after an unclear number with the same digits that an input method puts in whole', async () => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await show('1500');
  await userEvent.tripleClick(field);
  await compose('1.500', { inWhole: true });
  await expect.element(field).toHaveValue('1500');
  await userEvent.keyboard('1200');
  await expect.element(field).toHaveValue('1200');
});

test.each([
  ['', '１２。５', '12.5'],
  ['', '1234', '1234'],
  ['7', 'shi', '7'],
])('behind %j an input method composes %s, and it comes once', async (start, keys, shown) => {
  const { field } = await show(start);
  await field.click();
  await compose(keys);
  await expect.element(field).toHaveValue(shown);
  expect(onChange.mock.lastCall ?? [start]).toEqual([shown]);
});

test.each(['0.1..', 's'])(
  'an amount that was written over isn’t back where %s is composed',
  async (keys) => {
    const { field } = await show('0.5');
    await userEvent.tripleClick(field);
    await compose(keys);
    await expect.element(field).toHaveValue('');
    expect(onChange).toHaveBeenLastCalledWith('');
  },
);

test('a separator means the same, whether its keys are composed or not', async () => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await show();
  await field.click();
  await compose('1.234');
  await expect.element(field).toHaveValue('1,23');
  expect(onChange.mock.calls).toEqual([['1'], ['1.2'], ['1.23']]);
});

test('what Safari takes out of the field to put it in again as a whole has been there all the time', async () => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await show();
  const input = field.element() as HTMLInputElement;
  const write = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
  const change = (text: string, inputType: string) => {
    write?.call(input, text);
    const event = new InputEvent('input', { bubbles: true, isComposing: true });
    // Chromium knows only its own types.
    input.dispatchEvent(Object.defineProperty(event, 'inputType', { value: inputType }));
  };
  for (const text of ['1', '1.', '1.2', '1.23', '1.234']) change(text, 'insertCompositionText');
  change('', 'deleteCompositionText');
  change('1.234', 'insertFromComposition');
  input.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }));
  await expect.element(field).toHaveValue('1,23');
  expect(onChange.mock.calls).toEqual([['1'], ['1.2'], ['1.23']]);
});

test('a key that is refused reports nothing, also where zeros end the amount', async () => {
  const { field } = await show('600.00');
  await userEvent.type(field, '-');
  await expect.element(field).toHaveValue('600.00');
  expect(onChange).not.toHaveBeenCalled();
  await userEvent.type(field, '{Backspace}');
  await expect.element(field).toHaveValue('600.0');
});

test('a number that is written over doesn’t stay because the first key is refused', async () => {
  const { field } = await show('1234');
  await userEvent.tripleClick(field);
  await userEvent.keyboard(' 50');
  await expect.element(field).toHaveValue('50');
});

test('the caret stays where the edit was', async () => {
  const { field, caret } = await show('1234');
  await field.click();
  await userEvent.keyboard('{Home}{ArrowRight}9');
  await expect.element(field).toHaveValue('19234');
  expect(caret()).toBe(2);
  await userEvent.keyboard('-');
  await expect.element(field).toHaveValue('19234');
  expect(caret()).toBe(2);
});

test('a number that is longer than its field is drawn smaller, and comes back to its size', async () => {
  const field = (value: string) => (
    <div style={{ width: 150 }}>
      <AmountField
        aria-label="Amount"
        value={value}
        onChange={onChange}
        decimals={12}
        unit="USDT"
      />
    </div>
  );
  const { getByRole, rerender } = await render(field('0.000017041'));
  const input = getByRole('textbox').element() as HTMLInputElement;
  const width = () => input.getBoundingClientRect().width;
  const room = width();
  expect(input.scrollWidth).toBeLessThanOrEqual(input.clientWidth);
  expect(getComputedStyle(input).fontSize).toBe('16px');
  expect(Number(input.style.scale)).toBeLessThan(1);
  await rerender(field('1'));
  expect(input.style.scale).toBe('');
  expect(width()).toBeCloseTo(room, 0);
});
