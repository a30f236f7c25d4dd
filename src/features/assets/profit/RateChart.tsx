/*
 * Draws the user's cumulative profit rate and that of Bitcoin as two lines, with the latest
 * figures above the chart and a day's figures in the tooltip. `SERIES` drives all three, so the
 * label, colour and source of a line are defined once and appear in the same order. The lines need
 * plain numbers, whereas the texts and gain colours are made from the original rates. When amounts
 * are hidden, the texts are masked and the gain colours dropped, but the lines are still drawn.
 */
import { useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { useText } from '@/texts';
import { LineChart } from '@/ui-kit/LineChart/LineChart';
import { chartGainColour, gainColour, shortGainRateText } from '@/views/assets';
import { rateScale } from './axisScales';
import { ExplainedTitle } from './ExplainedTitle';
import { firstAndLastDayLabels } from './firstAndLastDayLabels';
import type { ProfitDay } from './profitQueries';

interface RateChartProps {
  readonly title: string;
  /** Never empty. */
  readonly days: readonly ProfitDay[];
}

/**
 * `rateOf` accepts undefined because looking up a day by index may find none; the rate is then
 * undefined as well. Labels are text keys and serve as React keys too, so they must differ.
 */
const SERIES = [
  {
    label: 'assets_userCumulativePnlRate',
    colour: 'var(--color-part-1)',
    rateOf: (day: ProfitDay | undefined) => day?.cumulativeProfitRate,
  },
  {
    label: 'assets_marketBtcCumulativeRate',
    colour: 'var(--color-part-4)',
    rateOf: (day: ProfitDay | undefined) => day?.totalBtcUpDownRate,
  },
] as const;

/** Adds a space after the plus sign: "+ 2.41%". For the large figures above the chart. */
const latestRateText = (rate: DecimalInput) => shortGainRateText(rate).replace('+', '+\u00a0');

/** Adds a plus sign to zero, as for a profit. */
const dayRateText = (rate: DecimalInput) => shortGainRateText(rate).replace(/^(?=\d)/, '+');

/** Cumulative profit rate since the first day, compared with that of Bitcoin. */
export function RateChart({ title, days }: RateChartProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const isHidden = useAmountsHidden();
  // A missing rate counts as zero here, so that each line has one value per day. An index in the
  // chart thus refers to the same entry of `days` in both lines and in the tooltip.
  const lines = SERIES.map(({ label, colour, rateOf }) => ({
    name: t(label),
    colour,
    values: days.map((day) => toDecimalOrZero(rateOf(day)).toNumber()),
  }));
  // The last entry is displayed as the latest figure, so `days` must be in ascending order.
  const last = days.at(-1);
  // Both lines go into one scale, which makes them comparable on a common axis. In the list above
  // the chart, the label comes first in the markup, as a `dl` requires, and `flex-col-reverse`
  // displays the figure over it. A rate of zero gets a plus sign in the chart and its tooltip, but
  // not in the large figures.
  return (
    <section className="px-4 pt-8">
      <ExplainedTitle title={title} explanation={t('assets_spotCumulativePnlRateTips')} />
      <p className="mt-1 text-12 text-secondary tabular-nums">{last?.day}</p>
      <dl className="mt-3 grid grid-cols-2 gap-3">
        {SERIES.map(({ label, colour, rateOf }) => (
          <div key={label} className="flex flex-col-reverse justify-end gap-1">
            <dt className="flex items-center gap-1.5 text-11 text-secondary">
              <span style={{ background: colour }} className="size-1.5 shrink-0" />
              {t(label)}
            </dt>
            <dd
              className={`font-bold text-18 tabular-nums ${isHidden ? '' : gainColour(rateOf(last))}`}
            >
              <bdi>{maskAmount(latestRateText(rateOf(last)))}</bdi>
            </dd>
          </div>
        ))}
      </dl>
      <div className="mt-3">
        <LineChart
          label={title}
          height={190}
          lines={lines}
          scale={rateScale(lines.flatMap(({ values }) => values))}
          formatValue={(value) => maskAmount(dayRateText(value))}
          dayLabels={firstAndLastDayLabels(days)}
          tooltip={(index) => (
            <>
              <p>{days[index]?.day}</p>
              {SERIES.map(({ label, colour, rateOf }) => (
                <p key={label} className="mt-0.5 flex items-center gap-1">
                  <span style={{ background: colour }} className="size-1.5 rounded-full" />
                  {t(label)}
                  <span className={isHidden ? '' : chartGainColour(rateOf(days[index]))}>
                    {maskAmount(dayRateText(rateOf(days[index])))}
                  </span>
                </p>
              ))}
            </>
          )}
        />
      </div>
    </section>
  );
}
