import type { QueryClient } from '@tanstack/react-query';
import { ArrowUpDown, MoveUp } from 'lucide-react';
import { type Contract, type PositionMode, positionList } from '@/data/futures/account';
import { hasOpenFuturesOrders } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { showToast } from '@/ui-kit/Toast/showToast';
import { changeGeneralSettings } from '@/views/futures';
import { ExplainedOption } from './ExplainedOption';

const MODES = [
  { mode: 'oneWay', text: 'trade_oneWayMode', description: 'trade_oneWayModeDesc', icon: MoveUp },
  { mode: 'hedge', text: 'trade_hedgeMode', description: 'trade_hedgeModeDesc', icon: ArrowUpDown },
] as const;

/**
 * Lets the user choose between one-way and hedge mode. Not possible while there are positions or
 * open orders.
 */
export async function changePositionMode(
  client: QueryClient,
  contract: Contract,
  currentMode: PositionMode,
) {
  const index = await chooseOption({
    title: l10nTranslate('trade_settingsMargin'),
    options: MODES.map(({ text, description, icon }) => ({
      label: l10nTranslate(text),
      content: (
        <>
          <Icon icon={icon} size={24} className="shrink-0 text-secondary" />
          <ExplainedOption title={l10nTranslate(text)} description={l10nTranslate(description)} />
        </>
      ),
    })),
    selected: MODES.findIndex(({ mode }) => mode === currentMode),
  });
  const selected = index === undefined ? undefined : MODES[index];
  if (!selected) return;
  if (positionList.get()?.length || hasOpenFuturesOrders()) {
    showToast(l10nTranslate('trade_settingsEditPositionModeErrorTips'));
    return;
  }
  await changeGeneralSettings(client, contract, { positionModel: selected.mode });
}
