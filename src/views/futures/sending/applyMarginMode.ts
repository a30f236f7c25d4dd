import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  editMarginMode,
  LEAD_TRADER,
  type MarginMode,
  type PositionSplitMode,
} from '@/data/futures/account';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { tellInTurn } from '@/views/sending';
import { applySettings } from './applySettings';

/** Changes how positions of one contract hold their margin; true when that has come about. */
export function applyMarginMode(
  client: QueryClient,
  contract: Contract,
  marginMode: MarginMode,
  splitMode: PositionSplitMode,
): Promise<boolean> {
  const isHere = watchPlace();
  return applySettings(client, editMarginMode(contract, marginMode, splitMode), {
    symbol: contract.symbol,
    placed: l10nTranslate('trade_operationSuccessful'),
    onRefused(refusal, { say, named }) {
      if (refusal.code !== LEAD_TRADER) return say(reasonOf(refusal));
      const message = named(l10nTranslate('trade_copyTraderChangePositionModeError'));
      return tellInTurn(() => confirm({ message }), { isHere: isHere() });
    },
  });
}
