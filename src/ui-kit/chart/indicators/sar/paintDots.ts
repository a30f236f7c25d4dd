import type { Colour } from '../../config/colour';
import type { Plot } from '../../paint/Plot';
import type { Value } from '../../units';
import type { SarColumns } from './sar';

const LINE_WIDTH = 0.5;

/**
 * Paints a ring for every stop price, in the colour of its trend, or in the text colour where the
 * trend turns. `userColour` replaces all of these.
 */
export function paintDots(
  { pane, pen, scene }: Plot,
  [stops, directions, extremes]: SarColumns,
  userColour: Colour | null,
) {
  const { ctx } = pen;
  const { config, end, first, time } = scene;
  const { candleWidth, longColor, shortColor, textColor } = config.setting;
  const directionAt = (index: number) => (Number.isNaN(extremes[index]) ? 0 : directions[index]);
  ctx.lineWidth = pen.thickness(LINE_WIDTH);
  for (const [direction, colour] of [
    [1, longColor],
    [-1, shortColor],
    [0, textColor],
  ] as const) {
    ctx.beginPath();
    for (let index = first; index < end; index++) {
      const stop = stops[index] as Value;
      if (directionAt(index) !== direction || Number.isNaN(stop)) continue;
      const x = time.xOf(index);
      const y = pane.scale.yOf(stop);
      ctx.moveTo(x + candleWidth / 3, y);
      ctx.arc(x, y, candleWidth / 3, 0, 2 * Math.PI);
    }
    ctx.strokeStyle = userColour ?? colour;
    ctx.stroke();
  }
}
