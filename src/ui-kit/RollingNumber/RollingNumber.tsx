import { useState } from 'react';
import { numberSymbols, parseTypedDecimal } from '@/lib/numbers';
import { RollingDigit } from './RollingDigit';

function isLess(text: string, than: string): boolean {
  const before = parseTypedDecimal(than);
  return before !== null && parseTypedDecimal(text)?.lt(before) === true;
}

interface RollingNumberProps {
  /** The number as it is shown: `formatDecimal(amount, 2)`. What isn't a digit stands still. */
  text: string;
  /** The time that a wheel takes from one digit to the next. */
  stepMs?: number;
  className?: string;
}

/** An amount that changes while the user watches: its digits roll, upwards when it grows. */
export function RollingNumber({ text, stepMs = 80, className = '' }: RollingNumberProps) {
  const [shown, setShown] = useState({ text, falls: false });
  if (shown.text !== text) setShown({ text, falls: isLess(text, shown.text) });
  return (
    <span dir="ltr" className={`tabular-nums ${className}`}>
      <span className="sr-only">{text}</span>
      <span aria-hidden="true">
        {placesOf(text).map(({ character, place }) =>
          /\d/.test(character) ? (
            <RollingDigit
              key={place}
              digit={Number(character)}
              falls={shown.falls}
              stepMs={stepMs}
            />
          ) : (
            <span key={place}>{character}</span>
          ),
        )}
      </span>
    </span>
  );
}

interface PlacedCharacter {
  readonly character: string;
  /** Its distance from the decimal point: the same digit of a longer number keeps it. */
  readonly place: number;
}

function placesOf(text: string): PlacedCharacter[] {
  const point = text.lastIndexOf(numberSymbols().decimalSeparator);
  const end = point < 0 ? text.length : point;
  return Array.from(text, (character, index) => ({ character, place: index - end }));
}
