import { Minus, Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { toAsciiDigits } from '@/lib/numbers';
import { useText } from '@/texts';
import { correctedInputHandlers } from '../Field/correctedInputHandlers';
import { FieldBox } from '../Field/FieldBox';
import { writeInput } from '../Field/writeInput';
import { IconButton } from '../IconButton/IconButton';

interface LeverageStepperProps {
  /** Name for screen readers. */
  label: string;
  value: number;
  onChange: (value: number) => void;
  min: number;
  max: number;
  /** For the number, such as `text-rise` for a long position. */
  className?: string;
}

/**
 * Reads the first digits. Keeps the character after them while the user types: without the point,
 * the 5 of "10.5" would be appended to 10.
 */
function parseTyped(text: string) {
  const [, digits = '', suffix = ''] = /(\d+)(\D?)/.exec(toAsciiDigits(text)) ?? [];
  return { digits, suffix };
}

/** Field for a leverage such as 20X, with buttons that change it by one. */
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
  // Text in the field while it has the focus, without the X. Null otherwise.
  const [typed, setTyped] = useState<string | null>(null);

  const changeValue = (next: number) => {
    const allowed = Math.min(max, Math.max(min, next));
    if (allowed !== value) onChange(allowed);
    return allowed;
  };
  /** Selects the whole number, so that the next digit replaces it. */
  const handleFocus = (field: HTMLInputElement) => {
    const text = String(value);
    writeInput(field, { text, start: 0, end: text.length });
    setTyped(text);
  };
  const handleInput = ({ value: text }: HTMLInputElement, isComposing: boolean) => {
    const { digits, suffix } = parseTyped(text);
    // A number below the minimum may be incomplete, so it is applied only when the field loses the
    // focus.
    const next = Number(digits) < min ? digits : String(changeValue(Number(digits)));
    setTyped(isComposing ? text : next + suffix);
  };
  const handleBlur = () => {
    const { digits } = parseTyped(typed ?? '');
    if (digits) changeValue(Number(digits));
    setTyped(null);
  };
  const moveBy = (step: number) => {
    input.current?.blur();
    changeValue(value + step);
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
          onFocus={(event) => handleFocus(event.currentTarget)}
          {...correctedInputHandlers(handleInput)}
          onBlur={handleBlur}
          className={`field-input h-full text-center font-bold tabular-nums ${className}`}
        />
      )}
    </FieldBox>
  );
}
