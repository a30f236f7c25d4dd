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
  const [displayed, setDisplayed] = useState({ text, falls: false });
  if (displayed.text !== text) setDisplayed({ text, falls: isLess(text, displayed.text) });
  return (
    <span dir="ltr" className={`tabular-nums ${className}`}>
      <span className="sr-only">{text}</span>
      <span aria-hidden="true">
        {positionsOf(text).map(({ character, position }) =>
          /\d/.test(character) ? (
            <RollingDigit
              key={position}
              digit={Number(character)}
              falls={displayed.falls}
              stepMs={stepMs}
            />
          ) : (
            <span key={position}>{character}</span>
          ),
        )}
      </span>
    </span>
  );
}

interface PositionedCharacter {
  readonly character: string;
  /**
   * Distance from the decimal point, so that a digit keeps its wheel when the number gets longer.
   */
  readonly position: number;
}

function positionsOf(text: string): PositionedCharacter[] {
  const point = text.lastIndexOf(numberSymbols().decimalSeparator);
  const end = point < 0 ? text.length : point;
  return Array.from(text, (character, index) => ({ character, position: index - end }));
}
