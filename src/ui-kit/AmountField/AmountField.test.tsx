import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { setNumberSymbols } from '@/lib/numbers';
import { toastStore } from '../Toast/showToast';
import { typeWithIme } from '../testing/typeWithIme';
import { AmountField } from './AmountField';
import '../testing/styles';

afterEach(() => setNumberSymbols({}));

const onChange = vi.fn();

function StatefulField({ start = '' }) {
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

async function renderField(start?: string) {
  onChange.mockClear();
  const screen = await render(<StatefulField start={start} />);
  const field = screen.getByLabelText('Amount');
  const caret = () => (field.element() as HTMLInputElement).selectionStart;
  return { screen, field, caret };
}

test('displays the typed text, and reports its value', async () => {
  const { field } = await renderField();
  await userEvent.type(field, '.5x07');
  await expect.element(field).toHaveValue('.50');
  expect(onChange.mock.calls).toEqual([['0.5']]);
});

test('removes an unfinished fraction when the field loses the focus', async () => {
  const { field } = await renderField();
  await userEvent.type(field, '12.');
  await expect.element(field).toHaveValue('12.');
  await userEvent.tab();
  await expect.element(field).toHaveValue('12');
});

test("displays amounts in the device's format, but reports them with a decimal point", async () => {
  setNumberSymbols({ decimalSeparator: ',' });
  const { screen, field } = await renderField('0.25');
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
])(
  'rejects a pasted %s as ambiguous, and lets the next keys replace the old amount',
  async (text, keys) => {
    setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
    const { field } = await renderField('1250.5');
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
  },
);

test('lets the next keys replace the old amount after an input method has inserted an ambiguous number', async () => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await renderField('1500');
  await userEvent.tripleClick(field);
  await typeWithIme('1.500', { inOneStep: true });
  await expect.element(field).toHaveValue('1500');
  await userEvent.keyboard('1200');
  await expect.element(field).toHaveValue('1200');
});

test.each([
  ['', '１２。５', '12.5'],
  ['', '1234', '1234'],
  ['7', 'shi', '7'],
])(
  'reads each text from an input method only once: %j, then %s, becomes %s',
  async (start, keys, expected) => {
    const { field } = await renderField(start);
    await field.click();
    await typeWithIme(keys);
    await expect.element(field).toHaveValue(expected);
    expect(onChange.mock.lastCall ?? [start]).toEqual([expected]);
  },
);

test.each(['0.1..', 's'])(
  'empties the field if an input method replaces its amount with the invalid text %s',
  async (keys) => {
    const { field } = await renderField('0.5');
    await userEvent.tripleClick(field);
    await typeWithIme(keys);
    await expect.element(field).toHaveValue('');
    expect(onChange).toHaveBeenLastCalledWith('');
  },
);

test('treats separators the same way, whether they are typed or come from an input method', async () => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await renderField();
  await field.click();
  await typeWithIme('1.234');
  await expect.element(field).toHaveValue('1,23');
  expect(onChange.mock.calls).toEqual([['1'], ['1.2'], ['1.23']]);
});

test('ignores that Safari removes the composed text and inserts it again', async () => {
  setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
  const { field } = await renderField();
  const input = field.element() as HTMLInputElement;
  const write = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
  const change = (text: string, inputType: string) => {
    write?.call(input, text);
    const event = new InputEvent('input', { bubbles: true, isComposing: true });
    // Chromium's constructor accepts only the input types that Chromium itself uses.
    input.dispatchEvent(Object.defineProperty(event, 'inputType', { value: inputType }));
  };
  for (const text of ['1', '1.', '1.2', '1.23', '1.234']) change(text, 'insertCompositionText');
  change('', 'deleteCompositionText');
  change('1.234', 'insertFromComposition');
  input.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }));
  await expect.element(field).toHaveValue('1,23');
  expect(onChange.mock.calls).toEqual([['1'], ['1.2'], ['1.23']]);
});

test('reports no change if a key is rejected, even if the amount ends in zeros', async () => {
  const { field } = await renderField('600.00');
  await userEvent.type(field, '-');
  await expect.element(field).toHaveValue('600.00');
  expect(onChange).not.toHaveBeenCalled();
  await userEvent.type(field, '{Backspace}');
  await expect.element(field).toHaveValue('600.0');
});

test('replaces a selected number, even if the first key is rejected', async () => {
  const { field } = await renderField('1234');
  await userEvent.tripleClick(field);
  await userEvent.keyboard(' 50');
  await expect.element(field).toHaveValue('50');
});

test('keeps the caret where the edit was', async () => {
  const { field, caret } = await renderField('1234');
  await field.click();
  await userEvent.keyboard('{Home}{ArrowRight}9');
  await expect.element(field).toHaveValue('19234');
  expect(caret()).toBe(2);
  await userEvent.keyboard('-');
  await expect.element(field).toHaveValue('19234');
  expect(caret()).toBe(2);
});

test('scales down a number that is longer than its field, and restores its size', async () => {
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
  const fullWidth = width();
  expect(input.scrollWidth).toBeLessThanOrEqual(input.clientWidth);
  expect(getComputedStyle(input).fontSize).toBe('16px');
  expect(Number(input.style.scale)).toBeLessThan(1);
  await rerender(field('1'));
  expect(input.style.scale).toBe('');
  expect(width()).toBeCloseTo(fullWidth, 0);
});
