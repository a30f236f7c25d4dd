/*
 * Lets the user enter or change the content of a drawing, which is stored as a string in its
 * `text` for both kinds of tool. Text tools open a text editor; the others open a grid of
 * pictures, where the chosen picture's name becomes the text. The functions return the content
 * without changing the drawing, so the caller has to save it.
 */
import { l10nTranslate } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { EMOJIS, ICONS, STICKERS } from '@/ui-kit/chart/drawings/pictureChoices';
import type { Drawing, DrawingTool } from '@/ui-kit/chart/drawings/types';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { toolLabel } from './toolLabel';

const MAX_TEXT_LENGTH = 120;

/**
 * A tool in this list gets the text editor. One that is in neither list counts as not editable.
 */
const TEXT_TOOLS: readonly DrawingTool[] = ['text', 'anchored_text', 'note', 'signpost', 'comment'];
const PICTURE_TOOLS: readonly DrawingTool[] = ['emoji', 'sticker', 'icon'];

/**
 * The drawing bar shows its edit button only if this is true.
 */
export const hasEditableContent = ({ tool }: Drawing) =>
  TEXT_TOOLS.includes(tool) || PICTURE_TOOLS.includes(tool);

/**
 * Asks for the text of a note, or for the picture of a sticker. Resolves to undefined if the user
 * cancels.
 */
export function editDrawingContent({ text = '', tool }: Drawing): Promise<string | undefined> {
  // Translated when the sheet opens, with the plain function, because hooks work only inside
  // components.
  const title = l10nTranslate(toolLabel(tool));
  if (TEXT_TOOLS.includes(tool)) return editText({ title, text, maxLength: MAX_TEXT_LENGTH });
  // Reached by every tool outside `TEXT_TOOLS`, so a new text tool must be added there to avoid
  // getting pictures.
  return openSheet<string>({
    title,
    content: (close) => <PictureGrid tool={tool} selected={text} onChoose={close} />,
  });
}

interface PictureGridProps {
  readonly tool: DrawingTool;
  /**
   * Name of the current picture, compared with the names from `picturesOf`.
   */
  readonly selected: string;
  readonly onChoose: (picture: string) => void;
}

const PictureGrid = ({ selected, onChoose, tool }: PictureGridProps) => (
  <div className={`grid gap-2 ${tool === 'sticker' ? 'grid-cols-3' : 'grid-cols-6'}`}>
    {picturesOf(tool).map(([name, picture]) => (
      <ChoiceButton
        key={name}
        aria-label={name}
        selected={name === selected}
        onClick={() => onChoose(name)}
        className="flex min-h-12 flex-col items-center justify-center rounded-lg border text-24"
      >
        {picture}
      </ChoiceButton>
    ))}
  </div>
);

/**
 * Returns pairs of the name to store and the element to show. For an emoji both are the same
 * character. Names must be unique within a tool, as they are also the React keys.
 */
const picturesOf = (tool: DrawingTool) => {
  if (tool === 'emoji') return EMOJIS.map((emoji) => [emoji, emoji] as const);
  if (tool === 'icon')
    return Object.entries(ICONS).map(
      ([name, outline]) =>
        [
          name,
          <svg key={name} viewBox="0 0 24 24" aria-hidden className="size-7 fill-current">
            <path d={outline} fillRule="evenodd" />
          </svg>,
        ] as const,
    );
  // Stickers are the fallback for any tool that isn't handled above.
  return Object.entries(STICKERS).map(
    ([name, { colour, emoji, word }]) =>
      [
        name,
        <span key={name} className="grid justify-items-center py-1.5">
          {emoji}
          <span
            style={{ background: colour }}
            className="rounded-sm border border-white px-1 font-semibold text-10 text-white"
          >
            {word}
          </span>
        </span>,
      ] as const,
  );
};
