/*
 * Turns dated decimal strings into the props of a `LineChart` with one filled line. The position
 * of a point in the list serves as its day number throughout: for the curve, the labels and the
 * tooltip. The curve uses parsed numbers, while the tooltip formats the original string.
 */
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { signedValueColour } from '../theme/priceColours';
import { niceAxisScale } from './axisScale';
import { LineChart } from './LineChart';

const MAX_LABELS = 6;

interface ValueSeriesPoint {
  /** In the format "2025-06-01". */
  readonly date: string;
  /**
   * Decimal number as text. Text that can't be parsed is drawn as 0.
   */
  readonly value: string;
}

interface ValueSeriesChartProps {
  /** Name of the values, for screen readers. */
  label: string;
  /**
   * In order of date. Points are spaced evenly by index, so a skipped date leaves no gap.
   */
  points: readonly ValueSeriesPoint[];
  /** Whether the values are percentages. */
  percent?: boolean;
}

/** Chart of daily gains and losses, in the colours for rise and fall. */
export function ValueSeriesChart({ label, points, percent = false }: ValueSeriesChartProps) {
  // An empty list has no finite minimum or maximum, so no axis could be computed for it.
  if (points.length === 0) return <p className="grid h-40 place-items-center">--</p>;
  // Unreadable values become 0 instead of being dropped, as dropping one would shift all later
  // days against their dates.
  const values = points.map(({ value }) => tryParseDecimal(value)?.toNumber() ?? 0);
  // Rounded up to stay within the limit: 7 points give a label every 2 days, on days 0, 2, 4 and
  // 6.
  const daysPerLabel = Math.ceil(points.length / MAX_LABELS);
  const unit = percent ? '%' : '';
  return (
    <LineChart
      label={label}
      lines={[{ name: label, values, filled: true }]}
      scale={niceAxisScale(values)}
      formatValue={(value) =>
        Math.abs(value) >= 1000
          ? `${formatDecimal(value / 1000, 2)}K`
          : formatDecimal(value, 2, { trimZeros: percent }) + unit
      }
      dayLabels={points.flatMap(({ date }, day) =>
        day % daysPerLabel === 0 ? { day, text: date.slice(5).replaceAll('-', '/') } : [],
      )}
      tooltip={(day) => {
        const { date, value } = points[day] ?? { date: '', value: '' };
        // The colour below is chosen from this shortened text, so further decimals have no
        // influence on it.
        const text = formatDecimal(value, 2, { group: false });
        return (
          <>
            <p>{date}</p>
            <p className={`mt-0.5 text-12 ${signedValueColour(text, 'text-rise')}`}>
              {text}
              {unit}
            </p>
          </>
        );
      }}
    />
  );
}
