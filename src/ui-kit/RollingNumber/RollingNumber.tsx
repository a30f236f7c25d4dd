import { useState } from 'react';
import { numberSymbols, parseTypedDecimal } from '@/lib/numbers';
import { RollingDigit } from './RollingDigit';

function isLess(text: string, than: string): boolean {
  const before = parseTypedDecimal(than);
  return before !== null && parseTypedDecimal(text)?.lt(before) === true;
}

interface RollingNumberProps {
  /**
   * Formatted number, such as `formatDecimal(amount, 2)`. Characters other than digits don't move.
   */
  text: string;
  /** Duration of one step, from a digit to the next. */
  stepMs?: number;
  className?: string;
}

/**
 * Number that rolls its digits when it changes: forwards when it grows, backwards when it shrinks.
 */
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
  /**
   * Distance from the decimal point, so that a digit keeps its wheel when the number gets longer.
   */
  readonly place: number;
}

function placesOf(text: string): PlacedCharacter[] {
  const point = text.lastIndexOf(numberSymbols().decimalSeparator);
  const end = point < 0 ? text.length : point;
  return Array.from(text, (character, index) => ({ character, place: index - end }));
}
