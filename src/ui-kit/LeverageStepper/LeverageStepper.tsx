import { Minus, Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { withPlainDigits } from '@/lib/numbers';
import { useText } from '@/texts';
import { FieldBox } from '../Field/FieldBox';
import { whenTyped } from '../Field/whenTyped';
import { writeInput } from '../Field/writeInput';
import { IconButton } from '../IconButton/IconButton';

interface LeverageStepperProps {
  /** For those who can't see what stands above it. */
  label: string;
  value: number;
  onChange: (value: number) => void;
  min: number;
  max: number;
  /** Of the number: `text-rise` for the long side. */
  className?: string;
}

/**
 * The first digits count. The sign behind them stays for the moment: without it the 5 of "10.5" would be
 * added to them.
 */
function readTyped(text: string) {
  const [, digits = '', sign = ''] = /(\d+)(\D?)/.exec(withPlainDigits(text)) ?? [];
  return { digits, sign };
}

/** A leverage such as 20X, typed or moved by one. */
export function LeverageStepper({
  label,
  value,
  onChange,
  min,
  max,
  className = '',
}: LeverageStepperProps) {
  const t = useText();
  const input = useRef<HTMLInputElement>(null);
  // While the field has the focus it shows what is typed, without the X.
  const [typed, setTyped] = useState<string | null>(null);

  const choose = (next: number) => {
    const allowed = Math.min(max, Math.max(min, next));
    if (allowed !== value) onChange(allowed);
    return allowed;
  };
  /** The whole number is selected, so that the next digit begins a new one. */
  const enter = (field: HTMLInputElement) => {
    const text = String(value);
    writeInput(field, { text, start: 0, end: text.length });
    setTyped(text);
  };
  const type = ({ value: text }: HTMLInputElement, isComposing: boolean) => {
    const { digits, sign } = readTyped(text);
    // Too small yet, it may be the beginning of a number: it counts when the field is left.
    const next = Number(digits) < min ? digits : String(choose(Number(digits)));
    setTyped(isComposing ? text : next + sign);
  };
  const leave = () => {
    const { digits } = readTyped(typed ?? '');
    if (digits) choose(Number(digits));
    setTyped(null);
  };
  const moveBy = (step: number) => {
    input.current?.blur();
    choose(value + step);
  };

  return (
    <FieldBox
      leading={
        <IconButton
          icon={Minus}
          label={t('kit_decrease')}
          onClick={value > min ? () => moveBy(-1) : undefined}
        />
      }
      trailing={
        <IconButton
          icon={Plus}
          label={t('kit_increase')}
          onClick={value < max ? () => moveBy(1) : undefined}
        />
      }
    >
      {(control) => (
        <input
          {...control}
          ref={input}
          aria-label={label}
          dir="ltr"
          inputMode="numeric"
          autoComplete="off"
          value={typed ?? `${value}X`}
          onFocus={(event) => enter(event.currentTarget)}
          {...whenTyped(type)}
          onBlur={leave}
          className={`field-input h-full text-center font-bold tabular-nums ${className}`}
        />
      )}
    </FieldBox>
  );
}
