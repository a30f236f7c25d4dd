import { useAmountsHidden, useAmountText } from '@/data/assets/display';
import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { useText } from '@/texts';
import { LineChart } from '@/ui-kit/LineChart/LineChart';
import { dayColour, gainColour, shortRateText } from '@/views/assets';
import { rateScale } from './axisScales';
import { ExplainedTitle } from './ExplainedTitle';
import { endLabels } from './endLabels';
import type { ProfitDay } from './profitQueries';

interface RateChartProps {
  readonly title: string;
  /** At least one. */
  readonly days: readonly ProfitDay[];
}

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

/** "+ 2.41%", set apart where it stands alone. */
const latestRate = (rate: DecimalInput) => shortRateText(rate).replace('+', '+\u00a0');

/** Among gains and losses nought is told as a gain. */
const rateOfDay = (rate: DecimalInput) => shortRateText(rate).replace(/^(?=\d)/, '+');

/** What has been gained since the first day, beside what bitcoin has. */
export function RateChart({ title, days }: RateChartProps) {
  const t = useText();
  const hide = useAmountText();
  const isHidden = useAmountsHidden();
  const lines = SERIES.map(({ label, colour, rateOf }) => ({
    name: t(label),
    colour,
    values: days.map((day) => toDecimalOrZero(rateOf(day)).toNumber()),
  }));
  const last = days.at(-1);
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
              <bdi>{hide(latestRate(rateOf(last)))}</bdi>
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
          formatValue={(value) => hide(rateOfDay(value))}
          dayLabels={endLabels(days)}
          tooltip={(place) => (
            <>
              <p>{days[place]?.day}</p>
              {SERIES.map(({ label, colour, rateOf }) => (
                <p key={label} className="mt-0.5 flex items-center gap-1">
                  <span style={{ background: colour }} className="size-1.5 rounded-full" />
                  {t(label)}
                  <span className={isHidden ? '' : dayColour(rateOf(days[place]))}>
                    {hide(rateOfDay(rateOf(days[place])))}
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
