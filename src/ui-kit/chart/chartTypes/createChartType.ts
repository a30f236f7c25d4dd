import { candle } from '../indicators/candle/candle';
import { paintExtremeMarks } from '../indicators/candle/paintExtremeMarks';
import type { Plot } from '../paint/Plot';
import type { ChartType, Derivation } from './ChartType';
import { ClosingLines } from './closingLines';
import { followBoxes, followBreaks, followBricks, followTurns } from './followPrice';
import { heikinAshi } from './heikinAshi';
import { paintBars, paintColumns, paintHollowCandles, paintRanges } from './paintCandles';
import {
  paintArea,
  paintBaseline,
  paintCloseLine,
  paintMarkedLine,
  paintSteps,
  paintThreeLines,
} from './paintLines';
import { paintBoxes, paintBricks, paintTurns } from './paintPriceLines';

const drawnBy = (paint: (plot: Plot) => void, derivation?: Derivation): ChartType => ({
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
  const columns = new ClosingLines(followBoxes);
  return drawnBy((plot) => paintBoxes(plot, columns.size), columns);
}

/** By the numbers that pages and stored layouts know them by; 11 was never given. */
const TYPES: Readonly<Record<number, () => ChartType>> = {
  0: () => drawnBy(paintBars),
  1: () => ({ spec: candle }),
  2: () => drawnBy(paintCloseLine),
  3: () => drawnBy(paintArea),
  4: () => drawnBy(paintBricks, new ClosingLines(followBricks)),
  5: () => drawnBy(paintTurns, new ClosingLines(followTurns)),
  6: pointAndFigure,
  7: () => drawnBy(paintBricks, new ClosingLines(followBreaks)),
  8: () => ({ spec: candle, derivation: heikinAshi() }),
  9: () => drawnBy(paintHollowCandles),
  10: () => drawnBy(paintBaseline),
  12: () => drawnBy(paintRanges),
  13: () => drawnBy(paintColumns),
  14: () => drawnBy(paintMarkedLine),
  15: () => drawnBy(paintSteps),
  16: () => drawnBy(paintThreeLines),
};

/** An unknown number gives candles. */
export const createChartType = (code: number): ChartType => TYPES[code]?.() ?? { spec: candle };
