import { type FuturesOrderRequest, placingOf } from '@/data/futures/orders';
import type { Outcome } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { sendAndTell } from '@/views/sending';
import { feelOrder, soundOrder } from './signals';

/**
 * Places an order, once, and says what came of it. Call it in the handler of the tap; further orders
 * under the same key wait for its answer: `useIsSending(key)`.
 */
export async function sendFuturesOrder(
  key: string,
  request: FuturesOrderRequest,
  placed = l10nTranslate('trade_createOrderSuccess'),
): Promise<Outcome | null> {
  const outcome = await sendAndTell(
    {
      key,
      ...placingOf(request),
      mayLeave: async () => {
        feelOrder();
        return true;
      },
    },
    { placed },
  );
  if (outcome?.kind === 'placed') soundOrder(request.open);
  return outcome;
}
