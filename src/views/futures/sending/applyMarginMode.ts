import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  changeMarginModeAction,
  LEAD_TRADER_ERROR_CODE,
  type MarginMode,
  type PositionSplitMode,
} from '@/data/futures/account';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { queueOutcomeDialog } from '@/views/sending';
import { applySettings } from './applySettings';

/**
 * Changes the margin mode of a contract, and tells the user the outcome. Returns whether the change
 * was made.
 */
export function applyMarginMode(
  client: QueryClient,
  contract: Contract,
  marginMode: MarginMode,
  splitMode: PositionSplitMode,
): Promise<boolean> {
  const isStillHere = createStillHereCheck();
  return applySettings(client, changeMarginModeAction(contract, marginMode, splitMode), {
    symbol: contract.symbol,
    placed: l10nTranslate('trade_operationSuccessful'),
    onRefused(refusal, { showMessage, addTitle }) {
      if (refusal.code !== LEAD_TRADER_ERROR_CODE) return showMessage(failureMessageOf(refusal));
      const message = addTitle(l10nTranslate('trade_copyTraderChangePositionModeError'));
      return queueOutcomeDialog(() => confirm({ message }), { isStillHere: isStillHere() });
    },
  });
}
