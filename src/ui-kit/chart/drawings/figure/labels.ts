import type { Colour } from '../../config/colour';
import { type TextStyle, textStyleOf } from '../../config/textStyleCodec';
import type { Pen } from '../../paint/Pen';
import { lineHeight, measureLabelText, writeLine } from '../../paint/textLabel';
import { clamp, containsPoint, expandRect, overlaps, type Px, type Rect } from '../../units';
import type { Label } from './Sketch';

export interface LabelStyle {
  /** One of `LABEL_TEXT_STYLES`. */
  readonly textStyle: TextStyle;
  readonly colour: Colour;
  readonly background?: Colour;
  readonly border?: Colour;
  readonly padding?: Px;
  /**
   * Whether to move the label so that it is fully visible. It is hidden once the point that it
   * describes is out of view.
   */
  readonly staysInView?: boolean;
}

/** Distance from the visible part beyond which a point counts as out of view. */
const MAX_DISTANCE: Px = 30;

export const SMALL_TEXT = textStyleOf({ fontSize: 10, height: 1.3 });
export const BOLD_TEXT = textStyleOf({ fontSize: 12, height: 1.2, fontWeight: 'w600' });
export const NOTE_TEXT = textStyleOf({ fontSize: 13, height: 1.35 });
export const EMOJI_TEXT = textStyleOf({ fontSize: 26, height: 1.2 });
export const STICKER_TEXT = textStyleOf({ fontSize: 40, height: 1.1 });

/** All text styles of labels, in the order in which they are painted. */
export const LABEL_TEXT_STYLES = [STICKER_TEXT, EMOJI_TEXT, NOTE_TEXT, SMALL_TEXT, BOLD_TEXT];

/**
 * Paints a label and returns its area. Paints nothing and returns null if the label is out of view.
 */
export function paintLabel(pen: Pen, label: Label, bounds: Rect, shift: Px = 0): Rect | null {
  const { background, border, colour, align, lines, padding = 2, staysInView, textStyle } = label;
  const at = { x: label.at.x + shift, y: label.at.y };
  if (staysInView && !containsPoint(expandRect(bounds, MAX_DISTANCE), at)) return null;
  const widths = lines.map((line) => measureLabelText(pen, line, textStyle));
  const width = Math.max(...widths) + 2 * padding;
  const height = lines.length * lineHeight(textStyle) + 2 * padding;
  let left = at.x - width * align.x;
  let top = at.y - height * align.y;
  if (staysInView) {
    left = clamp(left, bounds.left, Math.max(bounds.right - width, bounds.left));
    top = clamp(top, bounds.top, Math.max(bounds.bottom - height, bounds.top));
  }
  const box = { left, top, right: left + width, bottom: top + height };
  if (!overlaps(box, bounds)) return null;
  if (background) paintBox(pen, box, background, border);
  for (const [row, line] of lines.entries()) {
    const x = left + padding + (width - 2 * padding - (widths[row] ?? 0)) * align.x;
    writeLine(pen, line, { x, y: top + padding + row * lineHeight(textStyle) }, textStyle, colour);
  }
  return box;
}

const CORNER_RADIUS: Px = 3;

function paintBox({ ctx }: Pen, box: Rect, background: Colour, border: Colour | undefined) {
  const { bottom, left, right, top } = box;
  ctx.beginPath();
  // Pass a single radius: with one for each corner, `roundRect` takes as long as painting the whole
  // text.
  ctx.roundRect(left, top, right - left, bottom - top, CORNER_RADIUS);
  ctx.fillStyle = background;
  ctx.fill();
  if (!border) return;
  ctx.strokeStyle = border;
  ctx.lineWidth = 1;
  ctx.stroke();
}

/** Maximum length of a line, in Latin characters. East Asian characters count as two. */
const LINE_COLUMNS = 32;

/** Breaks a text into lines that fit on a phone, and keeps the user's own line breaks. */
export function wrapText(text: string): string[] {
  return text.split('\n').flatMap((paragraph) => {
    const lines = [''];
    let columns = 0;
    // A line can break at spaces and between any two East Asian characters.
    for (const word of paragraph.match(/[\u2e80-\uffdc]|[^\s\u2e80-\uffdc]{1,32}|\s/gu) ?? []) {
      const wordColumns = word > '\u2e80' ? 2 : word.length;
      if (columns + wordColumns > LINE_COLUMNS && word.trim()) {
        lines.push('');
        columns = 0;
      }
      lines[lines.length - 1] += word;
      columns += wordColumns;
    }
    return lines.map((line) => line.trimEnd());
  });
}
