/*
 * Shows the margin ratio of a position within a given account as text, next to a half-circle gauge
 * whose needle and colour follow the same number. The text gets the ratio as it is, the gauge a
 * capped copy.
 */
import { type FuturesPosition, type MarginAccount, useMarginRatio } from '@/data/futures/account';
import { percentText } from '../labels/contractFormatters';

/**
 * Both limits belong to the calmer colour: exactly 0.33 is still green and exactly 0.66 still
 * yellow.
 */
const colourOf = (ratio: number) => {
  if (ratio > 0.66) return 'text-danger';
  return ratio > 0.33 ? 'text-warning' : 'text-success';
};

interface MarginRatioProps {
  readonly position: FuturesPosition;
  readonly account: MarginAccount;
}

/** Shows how close a position is to its liquidation, as a percentage and as a gauge. */
export function MarginRatio({ position, account }: MarginRatioProps) {
  const ratio = useMarginRatio(position, account);
  // An unknown ratio leaves the needle at the far left. The needle turns by 180 degrees times this
  // value, so 0.5 points straight up, and 1.4 is capped to 1 and stops at the far right instead of
  // leaving the arc.
  const cappedRatio = Math.min(ratio?.toNumber() ?? 0, 1);
  return (
    <span className="inline-flex items-center gap-1.5">
      {percentText(ratio)}
      <svg viewBox="0 0 22 12" width={22} height={12} aria-hidden className={colourOf(cappedRatio)}>
        <path
          d="M2 11a9 9 0 0 1 18 0"
          fill="none"
          stroke="currentColor"
          strokeWidth={2}
          strokeLinecap="round"
          className="opacity-30"
        />
        <path
          d="M11 11H4.5"
          stroke="currentColor"
          strokeWidth={1.75}
          strokeLinecap="round"
          className="transition-transform duration-300 ease-out"
          style={{ transformOrigin: '11px 11px', transform: `rotate(${cappedRatio * 180}deg)` }}
        />
      </svg>
    </span>
  );
}
