/*
 * Turns the finger's position into a candle index and a crosshair position, and paints the
 * legends, lines, point, tooltip and axis tags from these. The index is clamped to existing
 * candles, while the position may lie in the blank space beside them. Nothing here clears the
 * canvas, so the caller has to do that before each repaint.
 */
import { candleTimeText } from '../candles/TimeBar';
import type { PointConfig } from '../config/styleCodecs';
import type { Scene } from '../scene/Scene';
import { type CandleIndex, clamp, containsPoint, type Point } from '../units';
import type { Pen } from './Pen';
import { legendsOf, paintLegends } from './paintLegends';
import { paintTooltip } from './paintTooltip';
import { axisTextOf } from './paintValueAxes';
import { chartLabelHeight, drawTextLabel } from './textLabel';

/** Paints the crosshair, its values along the axes, and the data of its candle. */
export function paintCross(pen: Pen, scene: Scene, finger: Point) {
  const newest = scene.candles.length - 1;
  if (newest < 0) return;
  // With 100 candles, a finger at index 120 gives 99, so the blank space on the right shows the
  // data of the newest candle.
  const index = clamp(scene.time.indexAt(finger.x), 0, newest);
  const cross = snapped(scene, finger);
  paintLegends(pen, legendsOf(pen, scene, index));
  paintLines(pen, scene, cross);
  paintPoint(pen, cross, scene.config.cross.crosspoint);
  paintTooltip(pen, scene, index, cross.x);
  paintAxisTags(pen, scene, cross, index);
}

const isRightOfNewest = ({ time }: Scene, { x }: Point) => x > time.newestEdge;

/**
 * Returns the position of the crosshair. It snaps to the middle of a candle, but can follow the
 * finger exactly to the right of the newest candle.
 */
function snapped(scene: Scene, finger: Point): Point {
  const { config, time } = scene;
  if (isRightOfNewest(scene, finger) && !config.cross.moveByCandleInBlank) return finger;
  return { x: time.snap(finger.x), y: finger.y };
}

function paintLines(pen: Pen, { config, rect }: Scene, { x, y }: Point) {
  const horizontal = [
    { x: rect.left, y },
    { x: rect.right, y },
  ] as const;
  const vertical = [
    { x, y: rect.top },
    { x, y: rect.bottom },
  ] as const;
  pen.lines([horizontal, vertical], config.cross.crosshair);
}

function paintPoint({ ctx }: Pen, { x, y }: Point, point: PointConfig) {
  const { borderColor, borderWidth, color, radius } = point;
  if (borderWidth && borderColor) {
    ctx.beginPath();
    // The stroke is centred on this radius, so the border lies outside the disc: radius 3 and
    // border 2 give a ring from 3 to 5.
    ctx.arc(x, y, radius + borderWidth / 2, 0, 2 * Math.PI);
    ctx.strokeStyle = borderColor;
    ctx.lineWidth = borderWidth;
    ctx.stroke();
  }
  ctx.beginPath();
  ctx.arc(x, y, radius, 0, 2 * Math.PI);
  ctx.fillStyle = color;
  ctx.fill();
}

/** Paints the value at the height of the crosshair, and the time of the candle if there is one. */
function paintAxisTags(pen: Pen, scene: Scene, cross: Point, index: CandleIndex) {
  const { config, main, request, sub } = scene;
  // The first pane below the candles takes the time tag, so it is left out of the search for the
  // pane whose value is written.
  const [timePane, ...others] = sub;
  const label = config.cross.ticksText;
  const height = chartLabelHeight(label);
  const pane = [main, ...others].find(({ rect }) => containsPoint(rect, cross));
  if (pane) {
    const text = axisTextOf(pane, pane.scale.valueAt(cross.y), scene);
    const anchor = { x: pane.rect.right - config.cross.spacing, y: cross.y - height / 2 };
    drawTextLabel(pen, text, label, { anchor, direction: 'rtl', bounds: pane.rect });
  }
  // The clamped index would name the newest or oldest candle even in blank space, so the
  // crosshair's own position decides whether a time is painted.
  const isBesideCandles = isRightOfNewest(scene, cross) || scene.time.indexAt(cross.x) < 0;
  if (!timePane || isBesideCandles) return;
  const text = candleTimeText(scene.candles.time[index] ?? 0, request.timeBar);
  const anchor = { x: cross.x, y: (timePane.rect.top + timePane.rect.bottom - height) / 2 };
  drawTextLabel(pen, text, label, { anchor, direction: 'center', bounds: timePane.rect });
}
