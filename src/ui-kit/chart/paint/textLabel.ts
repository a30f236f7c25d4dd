import { BLACK, isVisible } from '../config/colour';
import { cornersOf, NO_INSETS } from '../config/shapeCodecs';
import type { TextAreaConfig } from '../config/styleCodecs';
import type { TextStyle } from '../config/textStyleCodec';
import { clamp, type Point, type Px, type Rect, type Size } from '../units';
import type { Pen } from './Pen';

/** Whether a label starts (`ltr`), ends (`rtl`) or is centred at its anchor. */
type DrawDirection = 'ltr' | 'rtl' | 'center';

/** Half the height of a digit, as a fraction of the font size. */
const HALF_DIGIT = 0.36;

export const lineHeight = ({ fontSize, height }: TextStyle): Px => (fontSize ?? 10) * (height ?? 1);

export const chartLabelHeight = ({ padding, style }: TextAreaConfig): Px =>
  lineHeight(style) + (padding ? padding.top + padding.bottom : 0);

export const measureLabelText = (pen: Pen, text: string, style: TextStyle): Px =>
  pen.fontFor(style).measure(text);

/** Paints a line of text, with its top left corner at the given point. */
export function writeLine(
  pen: Pen,
  text: string,
  { x, y }: Point,
  style: TextStyle,
  colour = style.color ?? BLACK,
) {
  const baseline = y + lineHeight(style) / 2 + (style.fontSize ?? 10) * HALF_DIGIT;
  pen.ctx.fillStyle = colour;
  pen.fontFor(style).write(text, x, pen.snap(baseline));
}

interface Placement {
  /** Top edge of the label, and its left edge, centre or right edge, depending on `direction`. */
  readonly anchor: Point;
  readonly direction: DrawDirection;
  /** The label is moved to be inside this area. */
  readonly bounds?: Rect;
}

const SHARE_LEFT_OF_ANCHOR = { ltr: 0, center: 0.5, rtl: 1 } as const;

function placeBox({ width, height }: Size, { anchor, bounds, direction }: Placement): Rect {
  let left = anchor.x - width * SHARE_LEFT_OF_ANCHOR[direction];
  let top = anchor.y;
  if (bounds) {
    left = Math.max(bounds.left, Math.min(left, bounds.right - width));
    top = Math.max(bounds.top, Math.min(top, bounds.bottom - height));
  }
  return { left, top, right: left + width, bottom: top + height };
}

/** Paints a text with its box, on a single line. Returns the position of the box. */
export function drawTextLabel(
  pen: Pen,
  text: string,
  label: TextAreaConfig,
  placement: Placement,
): Rect {
  const box = boxOfLabel(pen, text, label, placement);
  const { left, right, top } = label.padding ?? NO_INSETS;
  drawBox(pen, box, label);
  const free = box.right - box.left - left - right - measureLabelText(pen, text, label.style);
  const x = box.left + left + free * shareBefore(label.textAlign);
  writeLine(pen, text, { x, y: box.top + top }, label.style);
  return box;
}

export function boxOfLabel(
  pen: Pen,
  text: string,
  label: TextAreaConfig,
  placement: Placement,
): Rect {
  const { maxWidth, minWidth, padding, style, textWidth } = label;
  const { left, right } = padding ?? NO_INSETS;
  const measuredWidth = measureLabelText(pen, text, style);
  const contentWidth =
    textWidth ?? clamp(measuredWidth, minWidth ?? 0, maxWidth ?? Number.POSITIVE_INFINITY);
  return placeBox(
    { width: contentWidth + left + right, height: chartLabelHeight(label) },
    placement,
  );
}

const shareBefore = (align: TextAreaConfig['textAlign']) =>
  align === 'center' ? 0.5 : align === 'end' || align === 'right' ? 1 : 0;

type Box = Pick<TextAreaConfig, 'background' | 'border' | 'borderRadius'>;

export function drawBox({ ctx }: Pen, box: Rect, { background, border, borderRadius }: Box) {
  const hasBorder = border !== null && border.width > 0 && isVisible(border.color);
  if (!isVisible(background) && !hasBorder) return;
  if (!borderRadius && !hasBorder && isVisible(background)) {
    ctx.fillStyle = background;
    ctx.fillRect(box.left, box.top, box.right - box.left, box.bottom - box.top);
    return;
  }
  const { bottomLeft, bottomRight, topLeft, topRight } = borderRadius ?? cornersOf(0);
  ctx.beginPath();
  ctx.roundRect(box.left, box.top, box.right - box.left, box.bottom - box.top, [
    topLeft,
    topRight,
    bottomRight,
    bottomLeft,
  ]);
  if (isVisible(background)) {
    ctx.fillStyle = background;
    ctx.fill();
  }
  if (!hasBorder) return;
  ctx.strokeStyle = border.color;
  ctx.lineWidth = border.width;
  ctx.stroke();
}
