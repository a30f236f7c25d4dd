import type { Column } from '../../candles/CandleSeries';
import { type Colour, withAlpha } from '../../config/colour';
import type { CandleIndex, Px, Value } from '../../units';
import { simpleAverage } from '../averages';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { mainPaneConfig } from '../paneConfigs';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines, type TipsConfig, tipsOf } from '../tips';

const { blue, green, red } = INDICATOR_COLOURS;

interface BollConfig extends IndicatorConfig {
  /** `n`: number of candles. `std`: how many standard deviations the band extends to each side. */
  readonly calcParam: { readonly n: number; readonly std: number };
  readonly mbTips: TipsConfig;
  readonly upTips: TipsConfig;
  readonly dnTips: TipsConfig;
  readonly lineWidth: Px;
  readonly fillColor: Colour;
}

type Columns = readonly [middle: Column, upper: Column, lower: Column];

const tipsIn = ({ dnTips, mbTips, upTips }: BollConfig) => [mbTips, upTips, dnTips];

/**
 * Bollinger Bands: the moving average of the closing prices, in the middle of a band that widens
 * when the prices vary more.
 */
export const boll: IndicatorSpec<BollConfig> = {
  key: { id: 'boll', label: 'boll' },
  defaults: (theme) => ({
    ...mainPaneConfig(theme),
    calcParam: { n: 20, std: 2 },
    mbTips: tipsOf('BOLL: ', blue),
    upTips: tipsOf('UB: ', red),
    dnTips: tipsOf('LB: ', green),
    lineWidth: 0.5,
    fillColor: withAlpha(blue, 0.1),
  }),
  columnCount: () => 3,
  calculate({ candles, columns }, from, { calcParam }) {
    const { n, std } = calcParam;
    const [middle, upper, lower] = columns as Columns;
    const { close, length } = candles;
    simpleAverage(close, middle, { period: n, from, end: length });
    for (let index = from; index < length; index++) {
      const mean = middle[index] as Value;
      const width = std * deviation(close, mean, index, n);
      upper[index] = mean + width;
      lower[index] = mean - width;
    }
  },
  columnsToFit: ({ columns }) => columns,
  legend: ({ columns }, index, config, precision) =>
    legendOf(tipsIn(config), columns, index, precision),
  paint(plot, { columns }, config) {
    const [, upper, lower] = columns as Columns;
    paintIndicatorLines(plot, tipsIn(config), columns, config.lineWidth);
    plot.band(upper, lower, config.fillColor);
  },
};

/** Returns the standard deviation of the population: divides by `count`, not by `count - 1`. */
function deviation(source: Column, mean: Value, last: CandleIndex, count: number): Value {
  let squares = 0;
  for (let index = last - count + 1; index <= last; index++)
    squares += ((source[index] as Value) - mean) ** 2;
  return Math.sqrt(squares / count);
}
