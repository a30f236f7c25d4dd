import type { TextStyle } from '../config/textStyle';
import type { Indicator } from '../indicators/Indicator';
import { LEGEND_ROW } from '../scene/buildScene';
import type { Scene } from '../scene/Scene';
import type { CandleIndex, Point, Px } from '../units';
import type { Pen } from './Pen';
import { measureLabelText, writeLine } from './textLabel';

const BETWEEN: Px = 6;

/** The values of one candle, in the top left corner of every pane. */
export function paintLegends(pen: Pen, scene: Scene, at: CandleIndex) {
  const { main, sub } = scene;
  const withLegend = main.indicators.filter(({ spec }) => spec.legend);
  withLegend.forEach((indicator, row) => {
    paintLegend(pen, scene, indicator, at, { x: 0, y: main.rect.top + row * LEGEND_ROW });
  });
  for (const { indicators, rect } of sub)
    for (const indicator of indicators)
      paintLegend(pen, scene, indicator, at, { x: rect.left, y: rect.top });
}

function paintLegend(
  pen: Pen,
  { request }: Scene,
  indicator: Indicator,
  at: CandleIndex,
  corner: Point,
) {
  const { left = 0, top = 0 } = indicator.config.tipsPadding ?? {};
  let x = corner.x + left;
  const write = (text: string, style: TextStyle) => {
    writeLine(pen, text, { x, y: corner.y + top }, style);
    x += measureLabelText(pen, text, style);
  };
  for (const { label, style, value } of indicator.legend(at, request.precision)) {
    write(label, style);
    write(value, style);
    x += BETWEEN;
  }
}
