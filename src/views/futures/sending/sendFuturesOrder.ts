import { marginModeKey } from '@/data/futures/account';
import {
  type FuturesOrderRequest,
  futuresOrderNews,
  opensPosition,
  placingOf,
} from '@/data/futures/orders';
import type { Outcome, Refusal } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import type { Telling } from '@/views/sending';
import { sendOrder } from '@/views/trade';
import { feelOrder, soundOrder } from './signals';
import { sizesOrTell } from './sizesOrTell';

interface Options {
  /** See `Action`. */
  readonly awaits?: readonly string[];
  readonly placed?: string;
  /** See `sendOrder`. */
  readonly clearForm?: () => () => void;
  readonly onRefused?: (refusal: Refusal, telling: Telling) => unknown;
  /** Asked right before it leaves. Who answers false has told the user why. */
  readonly mayLeave?: () => Promise<boolean>;
  /** See `Action`. */
  readonly decides?: boolean;
}

/**
 * Places an order, once, and says what came of it. Call it in the handler of the tap; further orders
 * under the same key wait for its answer: `useIsSending(key)`.
 */
export async function sendFuturesOrder(
  key: string,
  request: FuturesOrderRequest,
  { mayLeave = async () => true, awaits = [], decides = false, ...words }: Options = {},
): Promise<Outcome | null> {
  if (!sizesOrTell()) return null;
  return sendOrder(
    {
      key,
      awaits: opensPosition(request) ? [...awaits, marginModeKey(request.contractId)] : awaits,
      ...placingOf(request),
      decides,
      mayLeave: async () => {
        if (!(await mayLeave())) return false;
        feelOrder();
        return true;
      },
    },
    {
      placed: l10nTranslate('trade_createOrderSuccess'),
      onTold: () => soundOrder(request.open),
      news: futuresOrderNews(request),
      idIn: (data) => data?.orderId || undefined,
      ...words,
    },
  );
}
