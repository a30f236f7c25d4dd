import { useLayoutEffect, useRef } from 'react';
import { localizeDecimalPoint } from '@/lib/numbers';
import { FieldFrame } from '../Field/FieldFrame';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface AmountBoxProps {
  label: string;
  /** `text` of the `Calculator`, such as "12+3". */
  text: string;
  unit: string;
  /** Whether the keypad is open for this amount. */
  active: boolean;
  onClick: () => void;
  error?: string | undefined;
  placeholder?: string;
  className?: string;
}

function fontSizeFor({ length }: string) {
  if (length <= 13) return 'text-[40px]';
  return length <= 21 ? 'text-28' : 'text-20';
}

function boxClasses({ active, error }: Pick<AmountBoxProps, 'active' | 'error'>) {
  const border = error ? 'border-danger' : active ? 'border-accent' : 'border-transparent';
  return `${border} ${active ? 'bg-surface' : 'bg-fill'}`;
}

/** Large field for an amount that the user types on a `CalculatorKeypad`. */
export function AmountBox({
  label,
  text,
  unit,
  active,
  onClick,
  error,
  placeholder = '0.00',
  className,
}: AmountBoxProps) {
  const line = useRef<HTMLSpanElement>(null);
  // Keeps the last typed character visible. In a reversed row, scroll position 0 is the end.
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls after every new text
  useLayoutEffect(() => {
    if (line.current) line.current.scrollLeft = 0;
  }, [text]);
  return (
    <FieldFrame error={error} className={className}>
      {({ id, 'aria-describedby': describedBy }) => (
        <PressableSurface
          id={id}
          aria-describedby={describedBy}
          aria-haspopup="dialog"
          aria-expanded={active}
          onClick={onClick}
          className={`block w-full rounded-xl border p-3 text-start transition-colors duration-300 ${boxClasses({ active, error })}`}
        >
          <span className="block text-12 text-secondary">{label}</span>
          <span className="mt-1 flex h-12 items-center rtl:justify-end" dir="ltr">
            <span className="flex min-w-0 items-baseline gap-2 font-bold">
              <span
                ref={line}
                className={`flex flex-row-reverse overflow-x-auto whitespace-nowrap tabular-nums leading-tight [scrollbar-width:none] ${text ? fontSizeFor(text) : 'text-[40px] text-hint'}`}
              >
                {localizeDecimalPoint(text || placeholder)}
              </span>
              <span className="text-18">{unit}</span>
            </span>
          </span>
        </PressableSurface>
      )}
    </FieldFrame>
  );
}
