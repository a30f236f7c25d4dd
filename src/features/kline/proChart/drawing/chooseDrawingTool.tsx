/*
 * Shows the drawing tools in a sheet and returns a promise for the one that the user taps.
 * `TOOL_SECTIONS` decides the grouping and order, while each tile looks up its icon and name by
 * tool. A tap goes straight to the sheet's `close` function, which both closes the menu and
 * delivers the tool. Nothing is drawn or deleted here, so the caller acts on the result.
 */
import { l10nTranslate, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TOOL_ICONS } from './toolIcons';
import { toolLabel } from './toolLabel';
import { TOOL_SECTIONS } from './toolSections';
import type { DrawingToolType } from './types';

interface DrawingToolMenuProps {
  /**
   * Also receives the removal commands, since they are tiles like the others. The caller must tell
   * them apart from tools that draw.
   */
  readonly onChoose: (tool: DrawingToolType) => void;
}

/**
 * Menu with all drawing tools, and with actions that clear the chart. Doesn't highlight the last
 * choice.
 */
const DrawingToolMenu = ({ onChoose }: DrawingToolMenuProps) => {
  const t = useText();
  return (
    // The height is limited, so that the chart stays visible above.
    <div className="h-125 min-h-0 overflow-y-auto overscroll-contain pb-(--inset-bottom)">
      {TOOL_SECTIONS.map(({ tools, title }) => (
        <section key={title ?? ''} aria-label={title && t(title)} className="py-2.5">
          {title && <h3 className="mb-2.5 px-4 text-14">{t(title)}</h3>}
          <div className="flex gap-2.5 overflow-x-auto px-4 [scrollbar-width:none]">
            {tools.map((tool) => (
              <DrawingToolTile key={tool} tool={tool} onClick={() => onChoose(tool)} />
            ))}
          </div>
        </section>
      ))}
    </div>
  );
};

const DrawingToolTile = ({ onClick, tool }: { tool: DrawingToolType; onClick: () => void }) => {
  const t = useText();
  return (
    <PressableSurface
      onClick={onClick}
      className="flex min-h-15 w-22.5 shrink-0 flex-col items-center justify-center gap-1 rounded-sm border border-line px-1 py-1.5 text-11 leading-tight"
    >
      <Icon icon={TOOL_ICONS[tool]} />
      <span>{t(toolLabel(tool))}</span>
    </PressableSurface>
  );
};

/** Resolves to undefined if the user closes the menu. */
export const chooseDrawingTool = () =>
  openSheet<DrawingToolType>({
    title: l10nTranslate('market_klineDrawingTool'),
    scroll: false,
    padding: 'none',
    // `close` takes the tapped tool as the result of the promise, so the menu needs no state of
    // its own.
    content: (close) => <DrawingToolMenu onChoose={close} />,
  });
