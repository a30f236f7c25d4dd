import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  type FuturesUserConfig,
  futuresQueries,
  marginModeTextKey,
  positionModeTextKey,
} from '@/data/futures/account';
import { fetchHasOpenPositionsOrOrders } from '@/data/futures/orders';
import { MAX_TAP_AGE_MS, startTapStopwatch } from '@/data/sending';
import { describeError, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { applyMarginMode, changeGeneralSettings } from '@/views/futures';
import type { PlanModes } from './PlanItem';

/** Returns which settings must change before a plan can be ordered. */
const findDifferences = (
  config: FuturesUserConfig,
  { marginMode, splitMode, positionMode }: PlanModes,
) => ({
  differsInMarginMode: config.marginModel !== marginMode || config.mergeSplitFlag !== splitMode,
  differsInPositionMode: positionMode !== null && config.positionModel !== positionMode,
});

export function matchesPlanModes(config: FuturesUserConfig, modes: PlanModes): boolean {
  const { differsInMarginMode, differsInPositionMode } = findDifferences(config, modes);
  return !differsInMarginMode && !differsInPositionMode;
}

function confirmationText(config: FuturesUserConfig, modes: PlanModes): string {
  const { differsInMarginMode, differsInPositionMode } = findDifferences(config, modes);
  const margin = {
    fromMode: l10nTranslate(marginModeTextKey(config.marginModel, config.mergeSplitFlag)),
    toMode: l10nTranslate(marginModeTextKey(modes.marginMode, modes.splitMode)),
  };
  const position = {
    fromPositionMode: l10nTranslate(positionModeTextKey(config.positionModel)),
    toPositionMode: l10nTranslate(positionModeTextKey(modes.positionMode ?? config.positionModel)),
  };
  if (differsInMarginMode && differsInPositionMode) {
    return l10nTranslate('ai_aiPositionModeSwitchOrderConfirmBoth', { ...margin, ...position });
  }
  return differsInMarginMode
    ? l10nTranslate('ai_aiPositionModeSwitchOrderConfirm', margin)
    : l10nTranslate('ai_aiPositionModeSwitchOrderConfirmPositionMode', position);
}

const confirmChange = (config: FuturesUserConfig, modes: PlanModes) =>
  openSheet<boolean>({
    title: l10nTranslate('ai_aiReduceDialogConfirmOrder'),
    content: () => <p className="text-14">{confirmationText(config, modes)}</p>,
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

const loadOrNull = <T,>(request: Promise<T>): Promise<T | null> =>
  blockPageWhile(
    request.catch((error) => {
      log.warning(`Loading the futures settings or open orders failed: ${describeError(error)}`);
      return null;
    }),
  );

/**
 * Changes the account's futures settings to those of a plan, if the user agrees. Returns false if
 * the plan can't be ordered; the user then knows why. `canStillOrder` is checked right before the
 * first change.
 */
export async function applyPlanModes(
  client: QueryClient,
  contract: Contract,
  modes: PlanModes,
  canStillOrder: () => boolean,
): Promise<boolean> {
  const refuse = (key: string) => {
    showToast(l10nTranslate(key));
    return false;
  };
  const config = await loadOrNull(
    client.fetchQuery({ ...futuresQueries.config(contract), staleTime: 0 }),
  );
  if (!config) return refuse('ai_planModesUnknown');
  const { differsInMarginMode, differsInPositionMode } = findDifferences(config, modes);
  if (!differsInMarginMode && !differsInPositionMode) return true;
  if (differsInPositionMode) {
    const isInUse = await loadOrNull(fetchHasOpenPositionsOrOrders());
    if (isInUse === null) return refuse('ai_planModesUnknown');
    if (isInUse) return refuse('trade_settingsEditPositionModeErrorTips');
  }
  if (!(await confirmChange(config, modes)) || !canStillOrder()) return false;
  const elapsed = startTapStopwatch();
  const { marginMode, splitMode, positionMode } = modes;
  if (differsInMarginMode && !(await applyMarginMode(client, contract, marginMode, splitMode)))
    return false;
  if (!differsInPositionMode || !positionMode) return true;
  // Requests must be sent soon after the tap (see `MAX_TAP_AGE_MS`). If changing the margin mode
  // took too long, the user has to tap again to change the position mode.
  if (differsInMarginMode && elapsed() >= MAX_TAP_AGE_MS) return refuse('ai_planModesChanged');
  const change = { positionModel: positionMode };
  return changeGeneralSettings(client, contract, change, { isTap: !differsInMarginMode });
}
