import type { TextStyle } from '../config/textStyle';
import type { Indicator } from '../indicators/Indicator';
import { LEGEND_ROW } from '../scene/buildScene';
import type { Scene } from '../scene/Scene';
import type { CandleIndex, Point, Px, Rect } from '../units';
import type { Pen } from './Pen';
import { measureLabelText, writeLine } from './textLabel';

const BETWEEN: Px = 6;

/** The values of one candle, in the top left corner of every pane. Answers where they stand. */
export function paintLegends(pen: Pen, scene: Scene, at: CandleIndex): Rect[] {
  return [scene.main, ...scene.sub].flatMap(({ indicators, rect }) =>
    indicators
      .filter(({ spec }) => spec.legend)
      .map((indicator, row) => {
        const corner = { x: rect.left, y: rect.top + row * LEGEND_ROW };
        return paintLegend(pen, scene, indicator, at, corner);
      }),
  );
}

function paintLegend(
  pen: Pen,
  { request }: Scene,
  indicator: Indicator,
  at: CandleIndex,
  corner: Point,
): Rect {
  const { left = 0, top = 0 } = indicator.config.tipsPadding ?? {};
  const y = corner.y + top;
  let x = corner.x + left;
  const write = (text: string, style: TextStyle) => {
    writeLine(pen, text, { x, y }, style);
    x += measureLabelText(pen, text, style);
  };
  for (const { label, style, value } of indicator.legend(at, request.precision)) {
    write(label, style);
    write(value, style);
    x += BETWEEN;
  }
  return { left: corner.x, top: y, right: x, bottom: y + LEGEND_ROW };
}
