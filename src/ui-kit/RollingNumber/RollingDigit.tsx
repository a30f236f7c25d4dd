import { useLayoutEffect, useRef } from 'react';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';

/**
 * The ten digits, three times. A wheel rests in the middle third, so that it can turn in both
 * directions.
 */
const WHEEL = '0123456789'.repeat(3);
const ROWS = WHEEL.length;

const offsetOf = (row: number) => `0 ${(-row / ROWS) * 100}%`;

/** Returns the current row of the wheel, with a fraction while it is between two digits. */
function rowOf(wheel: Element): number {
  const [, y = '0'] = getComputedStyle(wheel).translate.split(' ');
  return (-Number.parseFloat(y) / 100) * ROWS;
}

interface RollingDigitProps {
  digit: number;
  /** Whether the whole number has become smaller, so that the wheel turns backwards. */
  falls: boolean;
  stepMs: number;
}

export function RollingDigit({ digit, falls, stepMs }: RollingDigitProps) {
  const staticDigit = useRef<HTMLSpanElement>(null);
  const wheel = useRef<HTMLSpanElement>(null);
  const last = useRef({ digit: 0, roll: null as Animation | null });

  useLayoutEffect(() => {
    const { roll: before, digit: from } = last.current;
    const element = wheel.current;
    if (!element || from === digit) return;
    const start = before?.playState === 'running' ? rowOf(element) : from;
    before?.cancel();
    last.current = { digit, roll: null };
    if (prefersReducedMotion()) return;

    // Number of digits to pass in the direction of the roll, from 0 to 10.
    const steps = (((falls ? start - digit : digit - start) % 10) + 10) % 10;
    const end = digit + 10;
    const timing = { duration: Math.max(1, steps) * stepMs, easing: 'ease-out' };
    // The wheel is visible only while it turns. Meanwhile, the static digit is hidden.
    last.current.roll = element.animate(
      {
        translate: [offsetOf(falls ? end + steps : end - steps), offsetOf(end)],
        visibility: ['visible', 'visible'],
      },
      timing,
    );
    staticDigit.current?.animate({ visibility: ['hidden', 'hidden'] }, timing);
  }, [digit, falls, stepMs]);

  return (
    <span className="relative inline-block">
      <span ref={staticDigit}>{digit}</span>
      <span className="absolute inset-0 overflow-clip">
        <span ref={wheel} className="invisible block whitespace-pre">
          {WHEEL.split('').join('\n')}
        </span>
      </span>
    </span>
  );
}
