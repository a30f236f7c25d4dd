import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  type FuturesUserConfig,
  futuresQueries,
  marginModeWord,
  positionModeWord,
} from '@/data/futures/account';
import { findsFuturesInUse } from '@/data/futures/orders';
import { sinceTap, TAP_COUNTS_MS } from '@/data/sending';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { applyMarginMode, changePageConfig } from '@/views/futures';
import type { PlanModes } from './PlanItem';

/** What has to change before a plan can be ordered. */
const differences = (
  config: FuturesUserConfig,
  { marginMode, splitMode, positionMode }: PlanModes,
) => ({
  inMargin: config.marginModel !== marginMode || config.mergeSplitFlag !== splitMode,
  inPosition: positionMode !== null && config.positionModel !== positionMode,
});

export function isAligned(config: FuturesUserConfig, modes: PlanModes): boolean {
  const { inMargin, inPosition } = differences(config, modes);
  return !inMargin && !inPosition;
}

function question(config: FuturesUserConfig, modes: PlanModes): string {
  const { inMargin, inPosition } = differences(config, modes);
  const margin = {
    fromMode: l10nTranslate(marginModeWord(config.marginModel, config.mergeSplitFlag)),
    toMode: l10nTranslate(marginModeWord(modes.marginMode, modes.splitMode)),
  };
  const position = {
    fromPositionMode: l10nTranslate(positionModeWord(config.positionModel)),
    toPositionMode: l10nTranslate(positionModeWord(modes.positionMode ?? config.positionModel)),
  };
  if (inMargin && inPosition) {
    return l10nTranslate('ai_aiPositionModeSwitchOrderConfirmBoth', { ...margin, ...position });
  }
  return inMargin
    ? l10nTranslate('ai_aiPositionModeSwitchOrderConfirm', margin)
    : l10nTranslate('ai_aiPositionModeSwitchOrderConfirmPositionMode', position);
}

const askToChange = (config: FuturesUserConfig, modes: PlanModes) =>
  openSheet<boolean>({
    title: l10nTranslate('ai_aiReduceDialogConfirmOrder'),
    content: () => <p className="text-14">{question(config, modes)}</p>,
    footer: (close) => (
      <TwoButtonBar
        secondary={{
          label: l10nTranslate('ai_aiReduceDialogCancel'),
          onClick: () => close(false),
        }}
        primary={{ label: l10nTranslate('common_confirm'), onClick: () => close(true) }}
      />
    ),
  });

const askExchange = <T,>(question: Promise<T>): Promise<T | null> =>
  whileLoading(
    question.catch((error) => {
      log.warning(`futures settings unknown: ${errorText(error)}`);
      return null;
    }),
  );

/**
 * Brings the account to the modes of a plan, after asking; `isStillOpen` is looked at before anything
 * changes. False: there is nothing to order, and the user knows why.
 */
export async function alignModes(
  client: QueryClient,
  contract: Contract,
  modes: PlanModes,
  isStillOpen: () => boolean,
): Promise<boolean> {
  const refuse = (key: string) => {
    showToast(l10nTranslate(key));
    return false;
  };
  const config = await askExchange(
    client.fetchQuery({ ...futuresQueries.config(contract), staleTime: 0 }),
  );
  if (!config) return refuse('ai_planModesUnknown');
  const { inMargin, inPosition } = differences(config, modes);
  if (!inMargin && !inPosition) return true;
  if (inPosition) {
    const isInUse = await askExchange(findsFuturesInUse());
    if (isInUse === null) return refuse('ai_planModesUnknown');
    if (isInUse) return refuse('trade_settingsEditPositionModeErrorTips');
  }
  if (!(await askToChange(config, modes)) || !isStillOpen()) return false;
  const elapsed = sinceTap();
  const { marginMode, splitMode, positionMode } = modes;
  if (inMargin && !(await applyMarginMode(client, contract, marginMode, splitMode))) return false;
  if (!inPosition || !positionMode) return true;
  // What has been changed stays; the rest waits for a tap of its own.
  if (inMargin && elapsed() >= TAP_COUNTS_MS) return refuse('ai_planModesChanged');
  const change = { positionModel: positionMode };
  return changePageConfig(client, contract, change, { isTap: !inMargin });
}
