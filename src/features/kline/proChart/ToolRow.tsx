/*
 * Renders the buttons below the chart and carries out what the user picks in the dialogs they
 * open. The interval goes to the shared setting, while drawing tools and removals go to the
 * controller. Whether the trade buttons are hidden belongs to the caller; the last button only
 * reflects that state and toggles it.
 */
import {
  ChevronDown,
  Ellipsis,
  PanelBottomClose,
  PanelBottomOpen,
  PencilRuler,
} from 'lucide-react';
import { l10nTranslate, useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseCandleInterval } from '../chart/IntervalBar';
import type { TradeButtonsState } from '../edition/chartEdition';
import { setCandleInterval, useCandleInterval, useOfferedIntervals } from '../settings/interval';
import { chooseDrawingTool } from './drawing/chooseDrawingTool';
import { toolLabel } from './drawing/toolLabel';
import type { DrawingToolType, RemovalCommand } from './drawing/types';
import { openCommonFunctions } from './menus/CommonFunctionsSheet';
import type { ProChartController } from './page/ProChartController';

interface ToolRowProps {
  readonly controller: ProChartController;
  readonly trade: TradeButtonsState;
}

const BUTTON_CLASSES =
  'flex h-11 min-w-0 items-center gap-1.5 rounded-lg px-2 text-12 text-secondary';

/**
 * Tells commands from drawing tools by their prefix alone. A drawing tool whose name began with
 * "removeAll" would be sent to the chart as a command and never be started.
 */
const isRemoval = (tool: DrawingToolType): tool is RemovalCommand => tool.startsWith('removeAll');

/** Asks for confirmation, because deleted drawings can't be restored. */
const confirmRemoval = (action: RemovalCommand) =>
  confirm({
    message: l10nTranslate(toolLabel(action)),
    cancelText: l10nTranslate('common_cancel'),
  });

/** Row below the pro chart: interval, drawing tools and other functions. */
export function ToolRow({ controller, trade }: ToolRowProps) {
  const t = useText();
  const intervals = useOfferedIntervals();
  const interval = useCandleInterval();
  const chooseInterval = async () => {
    const selected = await chooseCandleInterval(intervals, interval);
    // Nothing is selected if the dialog is closed without a choice; the interval then stays as it
    // is.
    if (selected) setCandleInterval(selected);
  };
  // The tool dialog offers two sorts of entries: tools to draw with, and commands that remove
  // things from the chart.
  const chooseTool = async () => {
    const tool = await chooseDrawingTool();
    if (!tool) return;
    // A tool starts a drawing, which makes `ProChart` show the drawing bar instead of this row.
    // "removeAllStudies" is sent at once, because `||` skips the dialog. Other removals wait for
    // the answer and are dropped if the user cancels.
    if (!isRemoval(tool)) controller.drawings.start(tool);
    else if (tool === 'removeAllStudies' || (await confirmRemoval(tool))) controller.call(tool);
  };
  // The first three buttons can shrink, and two of them truncate their text, so that long
  // translations still fit in one row. The toggle is pushed to the far end.
  return (
    <div className="flex shrink-0 items-center gap-1 border-t px-2">
      <PressableSurface
        aria-haspopup="dialog"
        onClick={chooseInterval}
        className={`${BUTTON_CLASSES} font-medium`}
      >
        {interval.showName}
        <Icon icon={ChevronDown} size={14} />
      </PressableSurface>
      <PressableSurface aria-haspopup="dialog" onClick={chooseTool} className={BUTTON_CLASSES}>
        <Icon icon={PencilRuler} size={16} />
        <span className="truncate">{t('market_klineDrawingTool')}</span>
      </PressableSurface>
      <PressableSurface
        aria-haspopup="dialog"
        onClick={() => openCommonFunctions(controller)}
        className={BUTTON_CLASSES}
      >
        <Icon icon={Ellipsis} size={16} />
        <span className="truncate">{t('market_commonFunctions')}</span>
      </PressableSurface>
      <IconButton
        icon={trade.isHidden ? PanelBottomOpen : PanelBottomClose}
        label={t(trade.isHidden ? 'kline_showTrade' : 'kline_hideTrade')}
        onClick={trade.toggle}
        className="ms-auto text-secondary"
      />
    </div>
  );
}
