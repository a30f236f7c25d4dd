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
  rowCount: ({ calcParams }) => calcParams.length,
  calculate({ candles, rows }, from, { calcParams }) {
    calculateAverages(simpleAverage, candles.volume, rows, calcParams, {
      from,
      end: candles.length,
    });
  },
  columnsToFit: ({ candles, rows }) => [candles.volume, ...rows],
  base: 0,
  legend({ candles, rows }, at, { calcParams, volTips }, precision) {
    return [
      { ...volTips, value: formatVolumeText(candles.models[at]?.volume) },
      ...legendOf(tipsIn(calcParams), rows, at, precision),
    ];
  },
  axisText: (value) => formatNumberText(value, 2, { compact: true, zeroText: formatDecimal(0, 2) }),
  paint(plot, { candles, rows }, { calcParams, maLineWidth }) {
    plot.bars(candles.volume);
    paintIndicatorLines(plot, tipsIn(calcParams), rows, maLineWidth);
  },
};
