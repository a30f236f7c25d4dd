import { type NewOrderWatcher, newOrderStateText } from '@/data/live';
import type { Action, Outcome, Refusal } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { type OutcomeReporter, queueOutcomeDialog, sendAndShowOutcome } from '@/views/sending';

interface SendOrderOptions<T> {
  /** Success message. */
  readonly placed: string;
  /** Called when the user learns that the order was accepted, to play a sound. */
  readonly onAcceptanceShown?: () => void;
  /**
   * Clears the form if it still contains this order. Returns a function that restores it, in case
   * the order was cancelled without a fill.
   */
  readonly clearForm?: () => () => void;
  readonly onRefused?: (refusal: Refusal, reporter: OutcomeReporter) => unknown;
  /**
   * Finds out the order's state after it was placed. Null for orders that simply stay open, such as
   * limit orders.
   */
  readonly watcher: NewOrderWatcher | null;
  /** Returns the order's ID from the response, or undefined if it isn't there. */
  readonly orderIdOf: (data: T | null) => string | undefined;
}

/** Maximum time without a message: users who see nothing for longer place the order again. */
const MAX_MESSAGE_DELAY_MS = 300;

/**
 * `sendAndShowOutcome` for orders. The exchange may cancel an order right after accepting it, so
 * this checks the order's state before it shows "placed". If that takes longer than
 * `MAX_MESSAGE_DELAY_MS`, it shows "placed" first, and a cancellation or partial fill later.
 */
export async function sendOrder<T>(
  action: Action<T>,
  { placed, onAcceptanceShown, clearForm, watcher, orderIdOf, ...messages }: SendOrderOptions<T>,
): Promise<Outcome<T> | null> {
  const isStillHere = createStillHereCheck();
  const outcome = await sendAndShowOutcome(action, {
    ...messages,
    async onPlaced({ data, deviationText }, { showMessage }) {
      const refillForm = clearForm?.();
      let isPlacedShown = false;
      const showPlaced = () => {
        isPlacedShown = true;
        showMessage(placed, 'success');
        onAcceptanceShown?.();
      };
      const timer = setTimeout(showPlaced, MAX_MESSAGE_DELAY_MS);
      // `deviationText` means that a look-up has already found out the order's state.
      const id = deviationText ? undefined : orderIdOf(data);
      const state = (id && (await watcher?.stateOf(id))) || 'placed';
      clearTimeout(timer);
      watcher?.end();
      const stateText = deviationText ?? newOrderStateText(state);
      if (!stateText) {
        if (!isPlacedShown) showPlaced();
        return;
      }
      if (!isPlacedShown && !deviationText && state !== 'cancelled') onAcceptanceShown?.();
      // Compares texts, not states: a look-up only returns a text.
      if (stateText === newOrderStateText('cancelled')) refillForm?.();
      const title = action.lookUp.title();
      // A dialog, because the user mustn't miss that their stop loss now triggers in the other
      // direction.
      if (stateText === newOrderStateText('triggerMissed')) {
        const confirmText = l10nTranslate('sending_iKnow');
        const show = () => confirm({ title, message: stateText, confirmText });
        return queueOutcomeDialog(show, { isStillHere: isStillHere() });
      }
      showMessage(stateText, 'info');
    },
  }).catch((error) => {
    // A check before sending has failed, so the order wasn't sent.
    watcher?.end();
    throw error;
  });
  if (outcome?.kind !== 'placed') watcher?.end();
  return outcome;
}
