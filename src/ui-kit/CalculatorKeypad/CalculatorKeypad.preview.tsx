/*
 * Preview entries for the amount field: a working pair of `AmountBox` and `CalculatorKeypad`, and
 * three fixed texts that are long enough to leave the largest font. In the pair, `TopUp` owns the
 * open state and the calculator, and passes the same calculator to both components.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { showToast } from '../Toast/showToast';
import { AmountBox } from './AmountBox';
import { CalculatorKeypad, useCalculator } from './CalculatorKeypad';

function TopUp() {
  const [open, setOpen] = useState(false);
  // With two decimals, the Max key types 990.09, cut off rather than rounded up. An amount of 995
  // is within the balance but above `max`, so the button is disabled; 1001 exceeds the balance and
  // is reported as insufficient.
  const calculator = useCalculator({
    decimals: 2,
    min: '10',
    max: '990.0990099',
    available: '1000',
    lowerBound: 0,
  });
  const { value } = calculator;
  // An empty field has the value 0 and shows no error. For an expression the value is its first
  // number, so "5+20" shows the error until it is calculated.
  const tooLittle = value.gt(0) && value.lt(10);
  return (
    <>
      <AmountBox
        label="充值数量"
        text={calculator.text}
        unit="USDT"
        active={open}
        onClick={() => setOpen(true)}
        error={tooLittle ? '充值金额不低于 10.00 USDT' : ''}
      />
      <CalculatorKeypad
        open={open}
        onClose={() => setOpen(false)}
        calculator={calculator}
        submitLabel="充值"
        onSubmit={() => showToast(`${value}`)}
        header={<p className="pb-3 text-12 text-secondary">现货账户 (可用余额) 1,000.00 USDT</p>}
      />
    </>
  );
}

const doNothing = () => {};

const preview: Preview = {
  'an amount with its keypad': TopUp,
  'long amounts': (
    <div className="space-y-3">
      {['123456.78+1.25', '12345678901234567890.12', '9876543210.123456789012345678901234567'].map(
        (text) => (
          <AmountBox
            key={text}
            label="Amount"
            unit="USDT"
            active={false}
            onClick={doNothing}
            text={text}
          />
        ),
      )}
    </div>
  ),
};

export default preview;
