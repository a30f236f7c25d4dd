/*
 * Shows the volume of each candle as a bar, with simple averages of the volumes as lines. The
 * volumes are read straight from the candles, and only the averages are calculated and stored in
 * columns. Scaling, legend and painting therefore each combine both sources.
 */
import { formatDecimal } from '@/lib/numbers';
import { formatNumberText, formatVolumeText } from '../../numberText';
import { simpleAverage } from '../averages';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { subPaneConfig } from '../paneConfigs';
import { calculateAverages, createPeriodTips, type PeriodTips, tipsIn } from '../periods';
import { INDICATOR_COLOURS, legendOf, paintIndicatorLines, type TipsConfig, tipsOf } from '../tips';

const { blue, red } = INDICATOR_COLOURS;

interface VolumeConfig extends IndicatorConfig {
  readonly volTips: TipsConfig;
  readonly calcParams: readonly PeriodTips[];
  readonly maLineWidth: number;
}

/** Traded volumes as bars, with their moving averages. */
export const volume: IndicatorSpec<VolumeConfig> = {
  key: { id: 'volMa', label: 'volMa' },
  defaults: ({ colours }) => ({
    ...subPaneConfig,
    volTips: tipsOf('VOL: ', colours.text),
    calcParams: createPeriodTips('VOL_MA', [
      [5, blue],
      [10, red],
    ]),
    maLineWidth: 0.5,
  }),
  // One column for each average; the volumes themselves need none.
  columnCount: ({ calcParams }) => calcParams.length,
  calculate({ candles, columns }, from, { calcParams }) {
    calculateAverages(simpleAverage, candles.volume, columns, calcParams, {
      from,
      end: candles.length,
    });
  },
  // The volumes are included because single bars can be higher than every average.
  columnsToFit: ({ candles, columns }) => [candles.volume, ...columns],
  base: 0,
  // The volume comes first and stays even without a value, whereas `legendOf` leaves out an
  // average that is NaN. `volTips` supplies the label and style of the first piece.
  legend({ candles, columns }, index, { calcParams, volTips }, precision) {
    return [
      { ...volTips, value: formatVolumeText(candles.models[index]?.volume) },
      ...legendOf(tipsIn(calcParams), columns, index, precision),
    ];
  },
  axisText: (value) => formatNumberText(value, 2, { compact: true, zeroText: formatDecimal(0, 2) }),
  paint(plot, { candles, columns }, { calcParams, maLineWidth }) {
    // Bars go first, so that the lines are painted over them.
    plot.bars(candles.volume);
    paintIndicatorLines(plot, tipsIn(calcParams), columns, maLineWidth);
  },
};
