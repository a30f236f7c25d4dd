/*
 * Draws the line illustrations of empty states as inline SVG. `DRAWINGS` holds the shapes by name,
 * and the component puts the chosen ones into a common `svg` element, from which they inherit
 * stroke width, line ends and colour. Shapes override just what differs, by means of the two
 * classes below.
 */
import type { ReactNode } from 'react';

const SURFACE = 'fill-(--background-color-fill)';
const ACCENT = 'stroke-accent';

/**
 * All coordinates refer to the 72 by 72 `viewBox` below. `satisfies` checks the values but keeps
 * the exact keys, from which `IllustrationName` is derived; an annotation with `Record<string,
 * ReactNode>` would widen that type to `string`.
 */
const DRAWINGS = {
  empty: (
    <>
      <path
        className={SURFACE}
        d="M16 41.5h11l3.5 5.5h11l3.5-5.5h11V57a6 6 0 0 1-6 6H22a6 6 0 0 1-6-6z"
      />
      <rect x={16} y={9} width={40} height={54} rx={6} />
      <path className={ACCENT} d="M26 21h20M26 30h12" />
    </>
  ),
  search: (
    <>
      <circle cx={32} cy={32} r={18} className={SURFACE} />
      <path d="m45 45 13 13" />
      <path className={ACCENT} d="M22 32a10 10 0 0 1 10-10" />
    </>
  ),
  offline: (
    <>
      <path d="M14.5 30.5a30.5 30.5 0 0 1 43 0M21.7 37.7a20.3 20.3 0 0 1 28.6 0M28.9 44.9a10 10 0 0 1 14.2 0" />
      <circle cx={36} cy={53} r={1.5} className="fill-current" />
      <path className={ACCENT} d="m16 14 42 42" />
    </>
  ),
  star: (
    <>
      <path
        className={SURFACE}
        d="m36 10 6.8 16.6 17.9 1.4-13.7 11.6 4.3 17.4L36 47.5 20.7 57 25 39.6 11.3 28l17.9-1.4z"
      />
      <path className={ACCENT} d="M31 39h10M36 34v10" />
    </>
  ),
  /** Torn page. */
  failed: (
    <>
      <path
        className={SURFACE}
        d="M56.2 30.2V15.2a5.8 5.8 0 0 0-5.8-5.8H21.6a5.8 5.8 0 0 0-5.8 5.8v17.2l10.2 5.4 10-7.7 10.2 7.7Z"
      />
      <path d="M15.8 42.7v14.1a5.8 5.8 0 0 0 5.8 5.8h28.8a5.8 5.8 0 0 0 5.8-5.8V40.5l-10 7.6-10.2-7.7-10 7.7Z" />
      <path className={ACCENT} d="M25 20h14" />
    </>
  ),
} satisfies Record<string, ReactNode>;

export type IllustrationName = keyof typeof DRAWINGS;

interface IllustrationProps {
  name: IllustrationName;
  size?: number;
  /** For margins and the colour of the lines. */
  className?: string;
}

/** Drawing above the text of an empty state. */
export function Illustration({ name, size = 72, className = 'text-tertiary' }: IllustrationProps) {
  // The strokes scale with the drawing: at size 40, a width of 2 becomes about 1.1 pixels. A
  // `className` replaces the default colour, so without a text colour in it the lines take that of
  // the surroundings.
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 72 72"
      width={size}
      height={size}
      fill="none"
      stroke="currentColor"
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      className={`shrink-0 ${className}`}
    >
      {DRAWINGS[name]}
    </svg>
  );
}
