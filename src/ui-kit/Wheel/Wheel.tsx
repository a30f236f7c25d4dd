import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useWheelGestures } from './useWheelGestures';
import { WheelMotion } from './WheelMotion';

const ROW_HEIGHT = 36;
/**
 * Number of rows that are rendered above the middle, and below it. Includes a few that aren't
 * visible yet.
 */
const RENDERED_ROWS = 5;

interface WheelProps {
  /** Name of the value that is selected, for screen readers. */
  label: string;
  items: readonly string[];
  index: number;
  /** Called as soon as the row where the wheel will stop is known. */
  onChange: (index: number) => void;
}

const modulo = (row: number, count: number) => ((row % count) + count) % count;

/**
 * One column of a picker, inside a `WheelFrame`. In a long list, the first item follows after the
 * last one.
 */
export function Wheel({ label, items, index, onChange }: WheelProps) {
  const wheel = useRef<HTMLDivElement>(null);
  const strip = useRef<HTMLDivElement>(null);
  const [middle, setMiddle] = useState(index);
  const [motion] = useState(
    () =>
      new WheelMotion((position) => {
        strip.current?.style.setProperty('translate', `0 ${-position * ROW_HEIGHT}px`);
        setMiddle(Math.round(position));
      }),
  );
  const count = items.length;
  // In a short list, the same item would be visible twice.
  const isEndless = count > 2 * RENDERED_ROWS;
  const itemOf = (row: number) => (isEndless ? modulo(row, count) : row);

  const selectRow = (row: number) => {
    if (itemOf(row) !== index) onChange(itemOf(row));
  };
  const pointerHandlers = useWheelGestures(wheel, motion, ROW_HEIGHT, selectRow);

  useLayoutEffect(() => {
    motion.lastRow = isEndless ? null : count - 1;
    const currentIndex = isEndless ? modulo(motion.target, count) : motion.target;
    if (currentIndex !== index) motion.jumpTo(index);
  }, [motion, isEndless, count, index]);
  useEffect(() => () => motion.jumpTo(motion.target), [motion]);

  const rows = Array.from(
    { length: 2 * RENDERED_ROWS + 1 },
    (_, rowIndex) => middle - RENDERED_ROWS + rowIndex,
  );
  return (
    <div ref={wheel} {...pointerHandlers} data-base-ui-swipe-ignore="" className="wheel">
      <select
        aria-label={label}
        value={index}
        onChange={(event) => onChange(Number(event.target.value))}
      >
        {items.map((item, rowIndex) => (
          <option key={item} value={rowIndex}>
            {item}
          </option>
        ))}
      </select>
      <div ref={strip} aria-hidden className="wheel-strip">
        {rows
          .filter((row) => items[itemOf(row)] !== undefined)
          .map((row) => (
            <div key={row} className="wheel-row" style={{ translate: `0 ${row * ROW_HEIGHT}px` }}>
              {items[itemOf(row)]}
            </div>
          ))}
      </div>
    </div>
  );
}

/**
 * Frame for one or more wheels side by side. A band across all of them marks the selected items.
 */
export const WheelFrame = ({ children }: { children: ReactNode }) => (
  <div className="wheel-frame">{children}</div>
);
