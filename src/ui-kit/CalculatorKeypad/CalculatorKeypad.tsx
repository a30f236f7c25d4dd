import { Dialog } from '@base-ui/react/dialog';
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import type { Decimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { useOverlayPlace } from '../overlays/OverlayPlaceContext';
import { useModal } from '../overlays/useModal';
import {
  type CalculatorKey,
  type CalculatorLimits,
  type CalculatorStatus,
  calculate,
  calculatedValue,
  calculatorStatus,
  finishCalculation,
  NO_CALCULATION,
  pressKey,
} from './calculation';
import { KeypadKeys } from './KeypadKeys';

interface CalculatorKeypadProps {
  open: boolean;
  onClose: () => void;
  calculator: Calculator;
  /** Above the keys: the balance. */
  header?: ReactNode;
  submitLabel: string;
  /** Called once the keypad is on its way out. */
  onSubmit: () => void;
}

const STATUS_TEXTS: Partial<Record<CalculatorStatus, string>> = {
  calculate: 'kit_calculate',
  insufficient: 'kit_insufficientFunds',
};

/** Whichever separator it has starts the fraction, as in other fields. */
const OTHER_NAMES: Record<string, CalculatorKey> = {
  '*': '×',
  '/': '÷',
  ',': '.',
  '٫': '.',
  Backspace: 'delete',
};

/** The key that a keyboard's own key stands for. */
const keyFor = (name: string): CalculatorKey | undefined =>
  /^[\d.+-]$/.test(name) ? (name as CalculatorKey) : OTHER_NAMES[name];

/**
 * A keypad that calculates, in place of the device's own: it rises over the bottom of the page,
 * which stays in use above it.
 */
export function CalculatorKeypad({
  open,
  onClose,
  calculator,
  header,
  submitLabel,
  onSubmit,
}: CalculatorKeypadProps) {
  const t = useText();
  const panel = useRef<HTMLDivElement>(null);
  const { status } = calculator;
  const close = () => {
    calculator.finish();
    onClose();
  };
  const confirm = () => {
    if (status === 'calculate') return calculator.calculate();
    close();
    onSubmit();
  };
  const type = (event: KeyboardEvent) => {
    const key = keyFor(event.key);
    if (!key) return;
    event.preventDefault();
    calculator.press(key);
  };
  const canConfirm = status === 'calculate' || status === 'submit';
  const statusText = STATUS_TEXTS[status];

  return (
    <Dialog.Root modal={false} {...useModal({ open, onClose: close })}>
      <Dialog.Portal container={useOverlayPlace()}>
        <Dialog.Popup
          ref={panel}
          initialFocus={panel}
          aria-label={submitLabel}
          onKeyDown={type}
          className="keypad"
        >
          {header}
          <KeypadKeys calculator={calculator} onClose={close} />
          <Button
            label={statusText ? t(statusText) : submitLabel}
            onClick={canConfirm ? confirm : undefined}
            className="mt-2"
          />
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}

export interface Calculator {
  /** What is typed so far, with a point before the fraction: for `AmountBox`. */
  readonly text: string;
  readonly value: Decimal;
  readonly status: CalculatorStatus;
  press(key: CalculatorKey): void;
  calculate(): void;
  /** Whatever is typed becomes an amount. */
  finish(): void;
  clear(): void;
}

/** An amount that is typed on a `CalculatorKeypad`. The screen owns it, and shows it in an `AmountBox`. */
export function useCalculator(limits: CalculatorLimits): Calculator {
  const [calculation, setCalculation] = useState(NO_CALCULATION);
  return {
    text: calculation.text,
    value: calculatedValue(calculation),
    status: calculatorStatus(calculation, limits),
    press: (key) => setCalculation((now) => pressKey(now, key, limits)),
    calculate: () => setCalculation((now) => calculate(now, limits)),
    finish: () => setCalculation((now) => finishCalculation(now, limits)),
    clear: () => setCalculation(NO_CALCULATION),
  };
}
