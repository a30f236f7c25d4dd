import { Check, Pencil, Trash, X } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { useText } from '@/texts';
import type { Drawing, DrawingCommands } from '@/ui-kit/chart/drawings/types';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openDrawingStyle } from './DrawingStyleSheet';
import { editDrawingContent, hasEditableContent } from './editDrawingContent';
import { toolHint } from './toolHint';
import { TOOL_ICONS } from './toolIcons';
import { toolLabel } from './toolLabel';
import type { DrawingBarProps } from './types';

/**
 * Replaces the tool row while the user draws or has selected a drawing. Shows the tool and a hint,
 * with buttons to edit, erase and leave.
 */
export function DrawingBar({ drawings, state }: DrawingBarProps) {
  const t = useText();
  const { awaitingContent, selected } = state;
  const tool = state.tool ?? selected?.tool;
  useContentPrompt(awaitingContent, drawings);
  if (!tool) return null;
  const canFinish = state.progress?.pointsNeeded === null && state.progress.pointsSet > 1;
  return (
    <div
      role="toolbar"
      aria-label={t(toolLabel(tool))}
      className="flex shrink-0 items-center gap-3 border-t px-3"
    >
      <Icon icon={TOOL_ICONS[tool]} className="text-accent" />
      <p
        aria-live="polite"
        className="flex h-11 min-w-0 flex-1 flex-col justify-center text-12 leading-tight"
      >
        <span className="truncate font-medium">{t(toolLabel(tool))}</span>
        <span className="line-clamp-2 text-11 text-secondary">{toolHint(state, t)}</span>
      </p>
      {!state.tool && selected && <SelectedDrawingButtons drawing={selected} drawings={drawings} />}
      {canFinish && (
        <IconButton icon={Check} label={t('kline_drawFinish')} onClick={() => drawings.finish()} />
      )}
      <IconButton icon={X} label={t('kline_drawLeave')} onClick={() => drawings.stop()} />
    </div>
  );
}

function SelectedDrawingButtons({
  drawing,
  drawings,
}: {
  drawing: Drawing;
  drawings: DrawingCommands;
}) {
  const t = useText();
  const { id, style } = drawing;
  const editContent = async () => {
    const text = await editDrawingContent(drawing);
    if (text !== undefined) drawings.change(id, { text });
  };
  return (
    <>
      <PressableSurface
        aria-label={t('kline_drawStyle')}
        onClick={() =>
          openDrawingStyle(style, (changed) => drawings.change(id, { style: changed }))
        }
        style={{ background: style.colour }}
        className="touch-target size-5 shrink-0 rounded-full border border-line-strong"
      />
      {hasEditableContent(drawing) && (
        <IconButton icon={Pencil} label={t('kline_drawEditText')} onClick={editContent} />
      )}
      <IconButton icon={Trash} label={t('kline_drawErase')} onClick={() => drawings.erase(id)} />
    </>
  );
}

/**
 * Asks for the content of a new text or sticker. If the user cancels, erases the drawing, which
 * would be invisible.
 */
function useContentPrompt(drawing: Drawing | null, drawings: DrawingCommands) {
  const id = drawing?.id;
  const lastId = useRef<string>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: asks only once per drawing
  useEffect(() => {
    // The effect runs again if another page has covered this one meanwhile. The sheet is still open
    // then.
    if (!drawing || !id || id === lastId.current) return;
    lastId.current = id;
    void editDrawingContent(drawing).then((text) =>
      text === undefined ? drawings.erase(id) : drawings.change(id, { text }),
    );
  }, [id]);
}
