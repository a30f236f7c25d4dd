import { useReloadFuturesTrading } from '@/data/futures/orders';
import { type Action, type Refusal, useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { type OutcomeReporter, type PlacedOutcome, sendAndShowOutcome } from '@/views/sending';
import { playOrderSound, vibrateForOrder } from './orderFeedback';

interface ChangeOptions {
  /**
   * Whether the change closes the position. The phone then vibrates and plays a sound, as for an
   * order.
   */
  readonly closes?: boolean;
  readonly onRefused?: (refusal: Refusal, reporter: OutcomeReporter) => unknown;
  readonly onPlaced?: (outcome: PlacedOutcome<unknown>, reporter: OutcomeReporter) => unknown;
}

/**
 * Sends changes to a position. `keys` are the keys of all actions that the component sends, such as
 * `positionActionKey(id, 'margin')`; `isSending` is true while one of them is pending.
 * `send(action)` tells the user the outcome, and resolves to true if the change was certainly made.
 */
export function useChangePosition(...keys: readonly string[]) {
  const reload = useReloadFuturesTrading();
  const isSending = useIsSending(...keys);

  async function send(
    action: Action<unknown>,
    { closes = false, ...messages }: ChangeOptions = {},
  ): Promise<boolean> {
    if (closes) vibrateForOrder();
    const outcome = await sendAndShowOutcome(action, {
      placed: l10nTranslate('trade_operationSuccessful'),
      ...messages,
    });
    // Also if the response is missing, so that the lists show the actual state.
    if (outcome) reload();
    const isPlaced = outcome?.kind === 'placed';
    if (isPlaced && closes && !outcome.deviationText) playOrderSound('falling');
    return isPlaced;
  }
  return { send, isSending };
}
