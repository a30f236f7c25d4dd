/*
 * Draws one picture at a single point; the text of the drawing holds the choice, and a default is
 * used without one.
 */
import { BOLD_TEXT, EMOJI_TEXT, STICKER_TEXT } from '../figure/labels';
import { EMOJIS, ICONS, STICKERS } from '../pictureChoices';
import { defineTool } from './ToolDefinition';

const WHITE = '#ffffffff';
const CENTRE = { x: 0.5, y: 0.5 };

const pictureContent = { content: 'picture' } as const;

export const emoji = defineTool(
  1,
  (sketch, [at]) =>
    sketch.write(sketch.drawing.text || EMOJIS[0], at, CENTRE, { textStyle: EMOJI_TEXT }),
  pictureContent,
);

/** Large emoji with a word below it. */
export const sticker = defineTool(
  1,
  (sketch, [at]) => {
    // A key that isn't in `STICKERS` also falls back to the moon.
    const selected = STICKERS[sketch.drawing.text ?? ''] ?? STICKERS.moon;
    if (!selected) return;
    sketch.write(selected.emoji, at, { x: 0.5, y: 0.75 }, { textStyle: STICKER_TEXT });
    const plate = {
      background: selected.colour,
      border: WHITE,
      colour: WHITE,
      padding: 4,
    } as const;
    // Both anchors refer to the same point: three quarters of the emoji lie above it, and the word
    // starts there, over the emoji's lower quarter.
    sketch.write(selected.word, at, { x: 0.5, y: 0 }, { ...plate, textStyle: BOLD_TEXT });
  },
  pictureContent,
);

export const icon = defineTool(
  1,
  (sketch, [at]) => {
    const outline = ICONS[sketch.drawing.text ?? ''] ?? ICONS.star;
    if (outline) sketch.icons.push({ outline, at, size: 28, colour: sketch.colour });
  },
  pictureContent,
);
