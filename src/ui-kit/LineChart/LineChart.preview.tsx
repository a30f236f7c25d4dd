/*
 * Supplies sample charts for the preview, all computed from one made-up month. `ValueSeriesChart`
 * gets the points as they are and works out its own axis and labels, while `LineChart` gets
 * numbers together with a scale, labels and tooltip. The last sample covers the edge cases of a
 * single day and of none.
 */
import { Card } from '../Card/Card';
import type { Preview } from '../preview/Preview';
import { niceAxisScale } from './axisScale';
import { LineChart } from './LineChart';
import { ValueSeriesChart } from './ValueSeriesChart';

/**
 * The waves give both gains and losses without random numbers, so each load draws the same curve.
 * Day 0 is 0 + 90 + 0 - 120 = -30, kept as text because the points hold strings.
 */
const month = Array.from({ length: 30 }, (_, day) => ({
  date: `2025-06-${String(day + 1).padStart(2, '0')}`,
  value: String(Math.sin(day / 4) * 320 + Math.cos(day * 1.7) * 90 + day * 12 - 120),
}));
/**
 * Day 0 gives 24,000 - 30 * 4 = 23,880. This array and `market` have one number per day of
 * `month`, so one day index fits all three.
 */
const worth = month.map(({ value }) => 24_000 + Number(value) * 4);
const market = month.map(({ value }, day) => 25_000 + Number(value) * 2 - day * 40);

const preview: Preview = {
  'gains and losses': (
    <Card>
      <ValueSeriesChart label="总收益" points={month} />
    </Card>
  ),
  'a week, in percent': (
    <ValueSeriesChart
      percent
      label="收益率"
      points={month
        .slice(0, 7)
        .map(({ date, value }) => ({ date, value: `${Number(value) / 20}` }))}
    />
  ),
  'two lines': (
    <LineChart
      label="Total value"
      height={130}
      lines={[
        { name: 'You', values: worth, colour: 'var(--color-accent)', filled: true, dots: [5, 29] },
        { name: 'Market', values: market, colour: 'var(--color-warning)' },
      ]}
      scale={niceAxisScale([...worth, ...market])}
      formatValue={(value) => `${value / 1000}K`}
      dayLabels={[
        { day: 0, text: '2025-06-01' },
        { day: 29, text: '2025-06-30' },
      ]}
      tooltip={(day) => `${month[day]?.date}: ${worth[day]?.toFixed(2)}`}
    />
  ),
  'one day of data, no data': (
    <>
      <ValueSeriesChart label="总收益" points={month.slice(0, 1)} />
      <ValueSeriesChart label="总收益" points={[]} />
    </>
  ),
};

export default preview;
