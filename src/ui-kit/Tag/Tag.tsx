/*
 * Draws a small rounded label that takes its colours from a table, looked up by tone.
 */
import type { ReactNode } from 'react';

/**
 * Write the class names out in full. Tailwind searches the source text for them and misses names
 * that are put together at runtime.
 */
const TONES = {
  neutral: 'bg-fill text-tertiary',
  accent: 'bg-accent/12 text-accent dark:bg-accent/18',
  success: 'bg-success/12 text-success dark:bg-success/18',
  warning: 'bg-warning/12 text-warning dark:bg-warning/18',
  danger: 'bg-danger/12 text-danger dark:bg-danger/18',
  rise: 'bg-rise/12 text-rise dark:bg-rise/18',
  fall: 'bg-fall/12 text-fall dark:bg-fall/18',
};

/**
 * Follows the table, so a new entry there is a valid tone at once.
 */
export type TagTone = keyof typeof TONES;

interface TagProps {
  children: ReactNode;
  tone?: TagTone;
}

/** Small label beside a name, such as a state, a side or a leverage. */
export function Tag({ children, tone = 'neutral' }: TagProps) {
  return (
    <span
      className={`inline-block max-w-full rounded px-1.25 py-px align-[-3px] text-10 ${TONES[tone]}`}
    >
      <span className="line-clamp-2">{children}</span>
    </span>
  );
}
