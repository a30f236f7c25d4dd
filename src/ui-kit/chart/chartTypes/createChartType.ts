import { candle } from '../indicators/candle/candle';
import { paintExtremeMarks } from '../indicators/candle/paintExtremeMarks';
import type { Plot } from '../paint/Plot';
import {
  addKagiLines,
  addLineBreakLines,
  addPointFigureColumns,
  addRenkoBricks,
} from './addPriceLines';
import type { ChartType, DerivedCandles } from './ChartType';
import { ClosingPriceLines } from './closingPriceLines';
import { heikinAshi } from './heikinAshi';
import { paintColumns, paintHighLowBars, paintHollowCandles, paintOhlcBars } from './paintCandles';
import {
  paintArea,
  paintBaseline,
  paintCloseLine,
  paintHighLowClose,
  paintMarkedLine,
  paintSteps,
} from './paintLines';
import { paintBricks, paintKagiLines, paintPointAndFigure } from './paintPriceLines';

const drawnBy = (paint: (plot: Plot) => void, derivation?: DerivedCandles): ChartType => ({
  spec: {
    ...candle,
    paint(plot, _, config) {
      paint(plot);
      paintExtremeMarks(plot, config);
    },
  },
  ...(derivation && { derivation }),
});

function pointAndFigure(): ChartType {
  const columns = new ClosingPriceLines(addPointFigureColumns);
  return drawnBy((plot) => paintPointAndFigure(plot, columns.size), columns);
}

/** Chart types by the codes that pages and saved layouts use. Code 11 was never assigned. */
const TYPES: Readonly<Record<number, () => ChartType>> = {
  0: () => drawnBy(paintOhlcBars),
  1: () => ({ spec: candle }),
  2: () => drawnBy(paintCloseLine),
  3: () => drawnBy(paintArea),
  4: () => drawnBy(paintBricks, new ClosingPriceLines(addRenkoBricks)),
  5: () => drawnBy(paintKagiLines, new ClosingPriceLines(addKagiLines)),
  6: pointAndFigure,
  7: () => drawnBy(paintBricks, new ClosingPriceLines(addLineBreakLines)),
  8: () => ({ spec: candle, derivation: heikinAshi() }),
  9: () => drawnBy(paintHollowCandles),
  10: () => drawnBy(paintBaseline),
  12: () => drawnBy(paintHighLowBars),
  13: () => drawnBy(paintColumns),
  14: () => drawnBy(paintMarkedLine),
  15: () => drawnBy(paintSteps),
  16: () => drawnBy(paintHighLowClose),
};

/** Returns the chart type with this code, or candles if the code is unknown. */
export const createChartType = (code: number): ChartType => TYPES[code]?.() ?? { spec: candle };
