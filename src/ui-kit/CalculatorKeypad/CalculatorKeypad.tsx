import { Dialog } from '@base-ui/react/dialog';
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import type { Decimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { useOverlayContainer } from '../overlays/OverlayContainerContext';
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
  /** Shown above the keys, such as the balance. */
  header?: ReactNode;
  submitLabel: string;
  /** Called right after `onClose`. */
  onSubmit: () => void;
}

const STATUS_TEXTS: Partial<Record<CalculatorStatus, string>> = {
  calculate: 'kit_calculate',
  insufficient: 'kit_insufficientFunds',
};

/**
 * Keypad keys by their `KeyboardEvent.key`, where that differs. Every decimal separator types a
 * point, as in other fields.
 */
const KEYBOARD_NAMES: Record<string, CalculatorKey> = {
  '*': '×',
  '/': '÷',
  ',': '.',
  '٫': '.',
  Backspace: 'delete',
};

/** Returns the keypad key for a `KeyboardEvent.key`. */
const keyFor = (name: string): CalculatorKey | undefined =>
  /^[\d.+-]$/.test(name) ? (name as CalculatorKey) : KEYBOARD_NAMES[name];

/**
 * Calculator keypad that replaces the phone's keyboard. It covers only the bottom of the page; the
 * rest stays usable.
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
  const handleKeyDown = (event: KeyboardEvent) => {
    const key = keyFor(event.key);
    if (!key) return;
    event.preventDefault();
    calculator.press(key);
  };
  const canConfirm = status === 'calculate' || status === 'submit';
  const statusText = STATUS_TEXTS[status];

  return (
    <Dialog.Root modal={false} {...useModal({ open, onClose: close })}>
      <Dialog.Portal container={useOverlayContainer()}>
        <Dialog.Popup
          ref={panel}
          initialFocus={panel}
          aria-label={submitLabel}
          onKeyDown={handleKeyDown}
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
  /** Typed expression, with a point as decimal separator. For `AmountBox`. */
  readonly text: string;
  readonly value: Decimal;
  readonly status: CalculatorStatus;
  press(key: CalculatorKey): void;
  calculate(): void;
  /** Replaces the expression with its result, even if it is incomplete, such as "12+". */
  finish(): void;
  clear(): void;
}

/**
 * Holds the amount that is typed on a `CalculatorKeypad`. Called by the screen, which shows the
 * amount in an `AmountBox`.
 */
export function useCalculator(limits: CalculatorLimits): Calculator {
  const [calculation, setCalculation] = useState(NO_CALCULATION);
  return {
    text: calculation.text,
    value: calculatedValue(calculation),
    status: calculatorStatus(calculation, limits),
    press: (key) => setCalculation((current) => pressKey(current, key, limits)),
    calculate: () => setCalculation((current) => calculate(current, limits)),
    finish: () => setCalculation((current) => finishCalculation(current, limits)),
    clear: () => setCalculation(NO_CALCULATION),
  };
}
