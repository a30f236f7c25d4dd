import { ChevronDown } from 'lucide-react';
import { type ComponentProps, type FocusEvent, useRef, useState } from 'react';
import { tryParseDecimal } from '@/lib/decimal';
import { digitsIn, localizeDecimalPoint, numberSymbols } from '@/lib/numbers';
import { useText } from '@/texts';
import { correctedInputHandlers } from '../Field/correctedInputHandlers';
import { FieldBox, type FieldBoxProps, splitFieldProps } from '../Field/FieldBox';
import { writeInput } from '../Field/writeInput';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import type { NativeInputProps } from '../TextField/TextField';
import { showToast } from '../Toast/showToast';
import { applyAmountEdit, isBulkInsert } from './applyAmountEdit';
import { useFittingText } from './useFittingText';

interface AmountFieldProps extends FieldBoxProps, NativeInputProps {
  /**
   * Decimal number in the exchange's format, such as "1234.5", or "" if the field is empty. Read it
   * with `tryParseDecimal`. The field converts it to the device's format itself.
   */
  value: string;
  onChange: (value: string) => void;
  /** Number of decimals that can be typed, which is the precision of the coin or symbol. */
  decimals: number;
  unit?: string | undefined;
  /** Called when the user taps the unit, to choose another one. */
  onUnitClick?: (() => void) | undefined;
  /** Button at the end of the field, such as "All" or "Last price". Disabled without `onClick`. */
  action?: { label: string; onClick: (() => void) | undefined } | undefined;
}

/** Text that an input method is still composing. */
interface Composition {
  readonly text: string;
  /** Text of the field before the composition began. */
  readonly before: string;
  /** Start of the selection at that time. */
  readonly from: number;
  /** Whether the text arrives key by key. Its separators then mean the same as typed ones. */
  readonly isTyped: boolean;
}

/**
 * Start of the selection before the latest edit. React's `onBeforeInput` is a different event, and
 * misses some edits.
 */
let selectionStartBeforeEdit = 0;
globalThis.addEventListener?.('beforeinput', ({ target }) => {
  if (target instanceof HTMLInputElement) selectionStartBeforeEdit = target.selectionStart ?? 0;
});

const toPlainAmount = (text: string) =>
  tryParseDecimal(text.replace(numberSymbols().decimalSeparator, '.'))?.toString() ?? '';

/** Field for a price, a quantity or an amount. */
export function AmountField(props: AmountFieldProps) {
  const [box, field] = splitFieldProps(props);
  const { value, onChange, decimals, unit, onUnitClick, action, ...input } = field;
  const t = useText();
  // The text as typed, such as "1.50" or "1.", for which `value` is 1.5 or 1.
  const [typed, setTyped] = useState('');
  const [storedComposition, setComposition] = useState<Composition | null>(null);
  const isValueTyped = toPlainAmount(typed) === value;
  const composition = isValueTyped ? storedComposition : null;
  const committedText = isValueTyped ? typed : localizeDecimalPoint(value);
  const displayedText = composition?.text ?? committedText;

  const frame = useRef<HTMLDivElement>(null);
  useFittingText(frame, displayedText);

  const handleInput = (element: HTMLInputElement, isComposing: boolean) => {
    const { value: text, selectionStart, selectionEnd } = element;
    const end = selectionEnd ?? text.length;
    const isComposed = isComposing || composition !== null;
    const current = composition ?? {
      before: committedText,
      from: selectionStartBeforeEdit,
      isTyped: true,
    };
    const { before, from } = current;
    // With each key, an input method selects all the text that it is composing, so the selection
    // doesn't show where the key was inserted.
    const keyEdit = { text, start: selectionStart ?? end, end, from: isComposed ? end : from };
    const isTyped = current.isTyped && !isBulkInsert(displayedText, keyEdit);
    const edit = isTyped ? keyEdit : { ...keyEdit, from };
    const edited = applyAmountEdit(before, edit, isTyped, decimals, unit);
    // A tap on a button can end the composition. The old number, which the user no longer sees,
    // must not return at that moment.
    const isReplaced = edited.isRejected && isComposed && digitsIn(text) !== digitsIn(before);
    const next = isReplaced ? { ...edited, text: '' } : edited;
    setComposition(isComposing ? { text, before, from, isTyped } : null);
    setTyped(next.text);
    if (!isComposing) {
      writeInput(element, next);
      if (next.isRejected && isBulkInsert(before, edit)) showToast(t('kit_unclearNumber'));
    }
    const nextValue = toPlainAmount(next.text);
    // A form may set "600.00". Report "600" only if the user has changed the text.
    if (next.text !== committedText && nextValue !== value) onChange(nextValue);
  };

  /** Removes an unfinished fraction when the field loses the focus. */
  const handleBlur = (event: FocusEvent<HTMLInputElement>) => {
    if (/\D$/.test(typed)) setTyped('');
    input.onBlur?.(event);
  };

  return (
    <FieldBox
      {...box}
      boxRef={frame}
      disabled={input.disabled}
      trailing={
        <>
          {unit && <UnitButton unit={unit} onClick={input.disabled ? undefined : onUnitClick} />}
          {box.trailing}
          {action && (
            <>
              <span className="mx-1 h-4 border-line-strong border-s" />
              <PressableSurface
                onClick={action.onClick}
                disabled={input.disabled || !action.onClick}
                className="touch-target shrink-0 rounded-md font-medium text-14"
              >
                {action.label}
              </PressableSurface>
            </>
          )}
        </>
      }
    >
      {(control) => (
        <input
          autoComplete="off"
          enterKeyHint="done"
          {...input}
          {...control}
          dir="ltr"
          inputMode={decimals > 0 ? 'decimal' : 'numeric'}
          value={displayedText}
          {...correctedInputHandlers(handleInput)}
          onBlur={handleBlur}
          className="field-input h-full shrink-0 origin-left font-medium tabular-nums rtl:origin-right"
        />
      )}
    </FieldBox>
  );
}

interface UnitButtonProps extends ComponentProps<typeof PressableSurface> {
  unit: string;
}

/** Unit in an amount field. With `onClick`, the user can choose another one. */
export function UnitButton({ unit, ...props }: UnitButtonProps) {
  if (!props.onClick) return <span className="shrink-0 text-12 text-secondary">{unit}</span>;
  return (
    <PressableSurface
      {...props}
      className="touch-target flex shrink-0 items-center gap-0.5 rounded-md text-12 text-secondary"
    >
      {unit}
      <Icon icon={ChevronDown} size={12} />
    </PressableSurface>
  );
}
