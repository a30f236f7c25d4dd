/*
 * Turns a numeric code into a chart type: a `spec` that paints and, for some codes, a `derivation`
 * that makes its own series from the market's candles. The table holds functions, not finished
 * chart types, so each call builds a new derivation. Derivations keep their series between
 * updates, so two charts must not share one.
 */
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
import { deriveHeikinAshi } from './heikinAshi';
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

/**
 * Keeps all of the `candle` spec except `paint`. Without a derivation, the key is left out rather
 * than set to undefined.
 */
const createPaintedType = (
  paint: (plot: Plot) => void,
  derivation?: DerivedCandles,
): ChartType => ({
  spec: {
    ...candle,
    paint(plot, _, config) {
      paint(plot);
      // Comes last, so that the marks lie on top.
      paintExtremeMarks(plot, config);
    },
  },
  ...(derivation && { derivation }),
});

function pointAndFigure(): ChartType {
  const columns = new ClosingPriceLines(addPointFigureColumns);
  // Reads `columns.size` at every paint, because it starts at 0 and can change while there are few
  // candles. Painter and derivation need the same instance.
  return createPaintedType((plot) => paintPointAndFigure(plot, columns.size), columns);
}

/** Chart types by the codes that pages and saved layouts use. Code 11 was never assigned. */
const TYPES: Readonly<Record<number, () => ChartType>> = {
  0: () => createPaintedType(paintOhlcBars),
  1: () => ({ spec: candle }),
  2: () => createPaintedType(paintCloseLine),
  3: () => createPaintedType(paintArea),
  4: () => createPaintedType(paintBricks, new ClosingPriceLines(addRenkoBricks)),
  5: () => createPaintedType(paintKagiLines, new ClosingPriceLines(addKagiLines)),
  6: pointAndFigure,
  // `paintBricks` takes each height from open and close, so lines of unequal height work too.
  7: () => createPaintedType(paintBricks, new ClosingPriceLines(addLineBreakLines)),
  8: () => ({ spec: candle, derivation: deriveHeikinAshi() }),
  9: () => createPaintedType(paintHollowCandles),
  10: () => createPaintedType(paintBaseline),
  12: () => createPaintedType(paintHighLowBars),
  13: () => createPaintedType(paintColumns),
  14: () => createPaintedType(paintMarkedLine),
  15: () => createPaintedType(paintSteps),
  16: () => createPaintedType(paintHighLowClose),
};

/** Returns the chart type with this code, or candles if the code is unknown. */
export const createChartType = (code: number): ChartType => TYPES[code]?.() ?? { spec: candle };
