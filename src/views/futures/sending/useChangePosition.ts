import { useReloadFuturesTrading } from '@/data/futures/orders';
import { type Action, type Refusal, useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { type Placed, sendAndTell, type Telling } from '@/views/sending';
import { feelOrder, soundOrder } from './signals';

interface Words {
  /** Also heard, like an order that closes. */
  readonly closes?: boolean;
  readonly onRefused?: (refusal: Refusal, telling: Telling) => unknown;
  readonly onPlaced?: (outcome: Placed<unknown>, telling: Telling) => unknown;
}

/**
 * Changes a position: `const { send, isSending } = useChangePosition(positionKey(id, 'margin'))`, with the
 * keys of all that is sent by it. `send(movingMargin(position, '5'))` says what came of it; true when it is
 * certain to be done.
 */
export function useChangePosition(...keys: readonly string[]) {
  const reload = useReloadFuturesTrading();
  const isSending = useIsSending(...keys);

  async function send(
    action: Action<unknown>,
    { closes = false, ...words }: Words = {},
  ): Promise<boolean> {
    if (closes) feelOrder();
    const outcome = await sendAndTell(action, {
      placed: l10nTranslate('trade_operationSuccessful'),
      ...words,
    });
    // After a lost answer too: what the lists then show is what is certain.
    if (outcome) reload();
    const isPlaced = outcome?.kind === 'placed';
    if (isPlaced && closes && !outcome.instead) soundOrder(false);
    return isPlaced;
  }
  return { send, isSending };
}
