import type { Pattern } from '@/data/security/lock';

interface PatternPreviewProps {
  readonly points: Pattern;
  readonly isWrong: boolean;
}

const POINTS = [0, 1, 2, 3, 4, 5, 6, 7, 8];

/** Small copy of the pattern, because the finger hides part of the pad. */
export const PatternPreview = ({ points, isWrong }: PatternPreviewProps) => (
  <span aria-hidden="true" className="mx-auto grid w-fit grid-cols-3 gap-2">
    {POINTS.map((point) => (
      <span
        key={point}
        className={`size-1.75 rounded-full ${points.includes(point) ? (isWrong ? 'bg-danger' : 'bg-accent') : 'bg-fill-strong'}`}
      />
    ))}
  </span>
);
