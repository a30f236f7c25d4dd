/*
 * Draws the curve of an account's value, with the latest known amount above it. Days without a
 * valuation are dropped first. The plotted values, the dots, the day labels and the tooltip all
 * count their indexes in this shortened list, so they must keep using the same one.
 */
import { useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { LineChart } from '@/ui-kit/LineChart/LineChart';
import { chartGainColour } from '@/views/assets';
import { worthScale } from './axisScales';
import { firstAndLastDayLabels } from './firstAndLastDayLabels';
import type { ProfitDay } from './profitQueries';

interface WorthChartProps {
  readonly title: string;
  readonly days: readonly ProfitDay[];
  /** Whether the date of the last day is displayed above its amount. */
  readonly showsDate: boolean;
}

/** Value of an account at the end of each day. */
export function WorthChart({ title, days: allDays, showsDate }: WorthChartProps) {
  const maskAmount = useAmountMask();
  // Needed besides the mask: the tooltip's gain colour would still tell a profit from a loss while
  // the amounts are hidden.
  const isHidden = useAmountsHidden();
  // This must happen before the conversion below, or an unknown valuation would be plotted as if
  // it were a real amount.
  const days = allDays.filter(({ totalValuation }) => totalValuation !== null);
  const values = days.map(({ totalValuation }) => toDecimalOrZero(totalValuation).toNumber());
  // Takes the first highest and the first lowest value: [5, 9, 3, 9] gives the dots 1 and 2. If
  // all values are equal, both are 0, and the Set below leaves one dot.
  const dots = [values.indexOf(Math.max(...values)), values.indexOf(Math.min(...values))];
  const last = days.at(-1);
  if (!last) return null;
  return (
    <section className="px-4 pt-6">
      <h2 className="font-bold text-16">{title}</h2>
      {showsDate && <p className="mt-1 text-12 text-secondary tabular-nums">{last.day}</p>}
      <p className="mt-2 font-bold text-20 tabular-nums">
        <bdi>{maskAmount(`${formatDecimal(last.totalValuation, 2)} USD`)}</bdi>
      </p>
      <div className="mt-3">
        <LineChart
          label={title}
          lines={[
            {
              name: title,
              values,
              colour: 'var(--color-part-1)',
              filled: true,
              dots: [...new Set(dots)],
            },
          ]}
          scale={worthScale(values)}
          formatValue={(value) => maskAmount(formatCompact(value))}
          dayLabels={firstAndLastDayLabels(days)}
          tooltip={(index) => {
            const day = days[index];
            return (
              <>
                <p>{day?.day}</p>
                <p
                  className={`mt-0.5 text-12 ${isHidden ? '' : chartGainColour(day?.dayProfitLoss)}`}
                >
                  {maskAmount(formatDecimal(day?.totalValuation, 2))}
                </p>
              </>
            );
          }}
        />
      </div>
    </section>
  );
}
