import { ChevronDown } from 'lucide-react';
import { type ComponentProps, type FocusEvent, useRef, useState } from 'react';
import { tryParseDecimal } from '@/lib/decimal';
import { digitsIn, localizeDecimalPoint, numberSymbols } from '@/lib/numbers';
import { useText } from '@/texts';
import { FieldBox, type FieldBoxProps, splitFieldProps } from '../Field/FieldBox';
import { whenTyped } from '../Field/whenTyped';
import { writeInput } from '../Field/writeInput';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import type { NativeInputProps } from '../TextField/TextField';
import { showToast } from '../Toast/showToast';
import { editAmount, isPutInWhole } from './editAmount';
import { useFittingText } from './useFittingText';

interface AmountFieldProps extends FieldBoxProps, NativeInputProps {
  /**
   * Decimal text as the server writes it, such as "1234.5", and "" for none: `tryParseDecimal`
   * reads it. How the device writes numbers is the field's own business.
   */
  value: string;
  onChange: (value: string) => void;
  /** The precision of the coin or symbol; further digits can't be typed. */
  decimals: number;
  unit?: string | undefined;
  /** Opens the choice of another unit. */
  onUnitClick?: (() => void) | undefined;
  /** At the far end: "All", "Last price". It is off without `onClick`. */
  action?: { label: string; onClick: (() => void) | undefined } | undefined;
}

/** What an input method is still at. */
interface Composed {
  readonly text: string;
  /** What stood there when it began, and where the selection did. */
  readonly before: string;
  readonly from: number;
  /** Key by key: its separators are meant as everywhere. */
  readonly isTyped: boolean;
}

/** Where the selection began before the latest edit. React’s `onBeforeInput` is another event, and misses some. */
let selectedFrom = 0;
globalThis.addEventListener?.('beforeinput', ({ target }) => {
  if (target instanceof HTMLInputElement) selectedFrom = target.selectionStart ?? 0;
});

const plainAmount = (text: string) =>
  tryParseDecimal(text.replace(numberSymbols().decimalSeparator, '.'))?.toString() ?? '';

/** A price, a quantity or an amount. */
export function AmountField(props: AmountFieldProps) {
  const [box, field] = splitFieldProps(props);
  const { value, onChange, decimals, unit, onUnitClick, action, ...input } = field;
  const t = useText();
  // "1.50" and "1." are typed, while the value is 1.5 and 1.
  const [typed, setTyped] = useState('');
  const [composed, setComposed] = useState<Composed | null>(null);
  const isOwn = plainAmount(typed) === value;
  const composing = isOwn ? composed : null;
  const settled = isOwn ? typed : localizeDecimalPoint(value);
  const shown = composing?.text ?? settled;

  const frame = useRef<HTMLDivElement>(null);
  useFittingText(frame, shown);

  const take = (field: HTMLInputElement, isComposing: boolean) => {
    const { value: text, selectionStart, selectionEnd } = field;
    const end = selectionEnd ?? text.length;
    const isComposed = isComposing || composing !== null;
    const begun = composing ?? { before: settled, from: selectedFrom, isTyped: true };
    const { before, from } = begun;
    // With each key an input method selects all that it is at.
    const key = { text, start: selectionStart ?? end, end, from: isComposed ? end : from };
    const isTyped = begun.isTyped && !isPutInWhole(shown, key);
    const edit = isTyped ? key : { ...key, from };
    const edited = editAmount(before, edit, isTyped, decimals, unit);
    // A tap on a button can end it: a number that nobody sees any more mustn't be back by then.
    const isReplaced = edited.isRefused && isComposed && digitsIn(text) !== digitsIn(before);
    const next = isReplaced ? { ...edited, text: '' } : edited;
    setComposed(isComposing ? { text, before, from, isTyped } : null);
    setTyped(next.text);
    if (!isComposing) {
      writeInput(field, next);
      if (next.isRefused && isPutInWhole(before, edit)) showToast(t('kit_unclearNumber'));
    }
    const nextValue = plainAmount(next.text);
    // Forms may write 600.00: only who changes that has typed 600.
    if (next.text !== settled && nextValue !== value) onChange(nextValue);
  };

  /** What stays of an unfinished fraction goes when the field is left. */
  const leave = (event: FocusEvent<HTMLInputElement>) => {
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
          value={shown}
          {...whenTyped(take)}
          onBlur={leave}
          className="field-input h-full shrink-0 origin-left font-medium tabular-nums rtl:origin-right"
        />
      )}
    </FieldBox>
  );
}

interface UnitButtonProps extends ComponentProps<typeof PressableSurface> {
  unit: string;
}

/** The unit in an amount field; with `onClick` there is another one to choose. */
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
