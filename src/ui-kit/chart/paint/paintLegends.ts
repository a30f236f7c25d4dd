/*
 * Lays out legends and paints them in separate steps, so that a caller can learn where they stand
 * without painting them. The layout fixes where each piece begins, and painting measures only the
 * label again to place its value.
 */
import type { Indicator, LegendPiece } from '../indicators/Indicator';
import { LEGEND_ROW_HEIGHT } from '../scene/buildScene';
import type { Scene } from '../scene/Scene';
import type { CandleIndex, Point, Px, Rect } from '../units';
import type { Pen } from './Pen';
import { measureLabelText, writeLine } from './textLabel';

const PIECE_GAP: Px = 6;

export interface Legend {
  readonly rect: Rect;
  readonly pieces: readonly (LegendPiece & { readonly x: Px })[];
}

/** Returns the legends of all panes, with the values of one candle. */
export const legendsOf = (pen: Pen, scene: Scene, index: CandleIndex): Legend[] =>
  [scene.main, ...scene.sub].flatMap(({ indicators, rect }) =>
    indicators
      .filter(({ spec }) => spec.legend)
      .map((indicator, row) => {
        // Rows are counted after the filter, so an indicator without a legend leaves no gap.
        const corner = { x: rect.left, y: rect.top + row * LEGEND_ROW_HEIGHT };
        return layOutLegend(pen, scene, indicator, index, corner);
      }),
  );

function layOutLegend(
  pen: Pen,
  { request }: Scene,
  indicator: Indicator,
  index: CandleIndex,
  corner: Point,
): Legend {
  const { left = 0, top = 0 } = indicator.config.tipsPadding ?? {};
  const y = corner.y + top;
  let right = corner.x + left;
  const pieces = indicator.legend(index, request.precision).map((piece) => {
    // From a corner at 0 with a left padding of 4, a label of 20 and a value of 30 put the next
    // piece at 4 + 20 + 30 + 6 = 60.
    const x = right;
    right += measureLabelText(pen, piece.label, piece.style);
    right += measureLabelText(pen, piece.value, piece.style) + PIECE_GAP;
    return { ...piece, x };
  });
  // The area starts at the corner, not at the padded text, and includes the gap after the last
  // piece.
  return { rect: { left: corner.x, top: y, right, bottom: y + LEGEND_ROW_HEIGHT }, pieces };
}

export function paintLegends(pen: Pen, legends: readonly Legend[]) {
  for (const { pieces, rect } of legends) {
    for (const { label, style, value, x } of pieces) {
      writeLine(pen, label, { x, y: rect.top }, style);
      const after = x + measureLabelText(pen, label, style);
      writeLine(pen, value, { x: after, y: rect.top }, style);
    }
  }
}
