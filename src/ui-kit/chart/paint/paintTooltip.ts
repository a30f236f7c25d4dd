import type { Scene } from '../scene/Scene';
import type { CandleIndex, Px } from '../units';
import type { Pen } from './Pen';
import { drawBox, lineHeight, measureLabelText, writeLine } from './textLabel';
import { buildTooltipRows } from './tooltipRows';

const BETWEEN: Px = 10;

/** The box with the figures of a candle, in the corner away from the finger. */
export function paintTooltip(pen: Pen, scene: Scene, at: CandleIndex, fingerX: Px) {
  const { background, borderColor, margin, padding, radius, show, style } = scene.config.tooltip;
  const rows = show ? buildTooltipRows(scene, at) : [];
  if (rows.length === 0) return;
  const widest = (texts: string[]) =>
    Math.max(...texts.map((text) => measureLabelText(pen, text, style)));
  const labels = widest(rows.map(({ label }) => label));
  const width =
    padding.left + labels + BETWEEN + widest(rows.map(({ value }) => value)) + padding.right;
  const row = lineHeight(style);
  const { area, rect } = scene.main;
  const rightPlace = rect.right - margin.right - width;
  const isLeft = fingerX > Math.min((area.left + area.right) / 2, rightPlace);
  const left = isLeft ? rect.left + margin.left : rightPlace;
  const top = area.top - scene.config.setting.mainPadding.top + margin.top;
  const bottom = top + padding.top + rows.length * row + padding.bottom;
  const border = { color: borderColor, width: 1, style: 'solid' } as const;
  const box = { left, top, right: left + width, bottom };
  drawBox(pen, box, { background, border, borderRadius: radius });
  rows.forEach(({ colour, label, value }, index) => {
    const y = top + padding.top + index * row;
    writeLine(pen, label, { x: left + padding.left, y }, style);
    const x = box.right - padding.right - measureLabelText(pen, value, style);
    writeLine(pen, value, { x, y }, style, colour);
  });
}
