/*
 * Drives the keypad together with its `AmountBox` as a screen would: open it, type on the
 * keyboard, then submit or close. The `TopUp` component holds the calculator, so the field still
 * shows the amount after the dialog is gone, and the tests read the result there.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appBackLayer } from '../overlays/BackLayer';
import { AmountBox } from './AmountBox';
import { CalculatorKeypad, useCalculator } from './CalculatorKeypad';
import '../styles.css';

/**
 * Not cleared between tests. Only the first one presses "Pay", and it compares the whole list of
 * calls.
 */
const onSubmit = vi.fn();

function TopUp() {
  const [open, setOpen] = useState(false);
  const calculator = useCalculator({ decimals: 2, available: 100 });
  return (
    <>
      <h1>Top up</h1>
      <AmountBox
        label="Amount"
        text={calculator.text}
        unit="USDT"
        active={open}
        onClick={() => setOpen(true)}
      />
      <CalculatorKeypad
        open={open}
        onClose={() => setOpen(false)}
        calculator={calculator}
        submitLabel="Pay"
        onSubmit={() => onSubmit(calculator.value.toString())}
      />
    </>
  );
}

test('calculates an amount, and lets the user correct and submit it', async () => {
  const { getByRole } = await render(<TopUp />);
  const amount = getByRole('button', { name: /Amount/ });
  // Exact, so that a name doesn't also match a longer one. The amount is found by a pattern
  // instead, because its name contains the typed text and changes.
  const key = (name: string) => getByRole('button', { name, exact: true });
  await amount.click();
  await expect.element(key('Pay')).toBeDisabled();
  // The comma is typed as a point and the asterisk as ×, so the expression is 99.0×2.
  await userEvent.keyboard('99,0*2');
  await key('计算').click();
  await expect.element(amount).toHaveTextContent('198');
  // 198 is more than the 100 available. Deleting the last character leaves 19, which can be paid.
  await expect.element(key('余额不足')).toBeDisabled();
  await key('删除').click();
  await key('Pay').click();
  expect(onSubmit.mock.calls).toEqual([['19']]);
  await expect.element(getByRole('dialog')).not.toBeInTheDocument();
});

async function tapOutside() {
  // Too soon after the tap that has opened the keypad, this one would be ignored as a double tap.
  await new Promise((resolve) => setTimeout(resolve, 500));
  await userEvent.click(document.querySelector('h1') as HTMLElement);
}

test.each([
  ['a tap outside', tapOutside],
  ['the back gesture', () => appBackLayer.pressBack()],
])('closes the keypad on %s, and calculates the typed expression', async (_, close) => {
  const { getByRole } = await render(<TopUp />);
  const amount = getByRole('button', { name: /Amount/ });
  await amount.click();
  // The keypad handles key presses on its popup, so typing before that has the focus would be
  // lost.
  await expect.element(getByRole('dialog')).toHaveFocus();
  await userEvent.keyboard('12+3');
  await close();
  await expect.element(getByRole('dialog')).not.toBeInTheDocument();
  // Closing finishes the calculation first; otherwise the field would still show "12+3".
  await expect.element(amount).toHaveTextContent('15');
});
