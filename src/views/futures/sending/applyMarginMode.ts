import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  editMarginMode,
  LEAD_TRADER,
  type MarginMode,
  type PositionSplitMode,
} from '@/data/futures/account';
import type { Refusal } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { Named } from '@/views/sending';
import { applySettings } from './applySettings';

const onRefused = (refusal: Refusal, named: Named) =>
  refusal.code === LEAD_TRADER
    ? confirm({ message: named(l10nTranslate('trade_copyTraderChangePositionModeError')) })
    : showToast(named(reasonOf(refusal)));

/** Changes how positions of one contract hold their margin; true when that has come about. */
export const applyMarginMode = (
  client: QueryClient,
  contract: Contract,
  marginMode: MarginMode,
  splitMode: PositionSplitMode,
): Promise<boolean> =>
  applySettings(client, editMarginMode(contract, marginMode, splitMode), {
    symbol: contract.symbol,
    placed: l10nTranslate('trade_operationSuccessful'),
    onRefused,
  });
