import { useQueryClient } from '@tanstack/react-query';
import { markSpotUnknown } from '@/data/assets/accounts';
import {
  type EarnSubscription,
  markEarnUnknown,
  reloadEarn,
  subscribeToProductAction,
  subscriptionKey,
} from '@/data/earn';
import { passesCheckOrNotify, useIsSending } from '@/data/sending';
import { push } from '@/navigation';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { formatEarnAmount } from '@/views/earn';
import { sendAndShowOutcome } from '@/views/sending';
import { checkMaySubscribe } from './checkMaySubscribe';

/** Result of a subscription, for its result page. */
export interface SubscriptionResult {
  readonly coin: string;
  readonly amount: string;
  /** Reason for a failure; null if the subscription succeeded. */
  readonly failure: string | null;
  /** Null if the response was missing and the subscription was found in the records. */
  readonly positionId: string | null;
}

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    earnSubscription: SubscriptionResult;
  }
}

/** Sends a subscription and shows the result. Calls `onDone` when the form has to be cleared. */
export function useSubscribe(productId: string, onDone: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  async function send(subscription: EarnSubscription) {
    const { coin } = subscription.product;
    const amount = formatEarnAmount(subscription.amount);
    const isStillHere = createStillHereCheck();
    /** Shows the result page, or calls `showShortMessage` if the user has left the form by then. */
    const show = (result: Partial<SubscriptionResult>, showShortMessage: () => void) =>
      isStillHere()
        ? void push('/earnSubscribeResultScreen', {
            result: { coin, amount, failure: null, positionId: null, ...result },
          })
        : showShortMessage();
    const outcome = await sendAndShowOutcome(
      {
        ...subscribeToProductAction(subscription),
        checkBeforeSending: () => passesCheckOrNotify(checkMaySubscribe(client, subscription)),
        hasSlowCheck: true,
      },
      {
        onPlaced: ({ data }, { showMessage }) =>
          show({ positionId: data?.positionId ?? null }, () =>
            showMessage(l10nTranslate('assets_subscribeSuccess'), 'success'),
          ),
        onRefused(refusal, { showMessage }) {
          const { message } = refusal;
          const reason = failureMessageOf(
            refusal,
            l10nTranslate('assets_subscribeFailedDefaultTips'),
          );
          const showShortMessage = () => showMessage(reason);
          if (message) show({ failure: message }, showShortMessage);
          else showShortMessage();
        },
      },
    );
    if (!outcome) return;
    // The subscription may have gone through, so the form must not offer the old amounts again.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      onDone();
      markSpotUnknown(client, [coin]);
      markEarnUnknown(client, [coin]);
    }
    void reloadEarn(client);
  }
  return {
    subscribe: (subscription: EarnSubscription) => void run(() => send(subscription)),
    isBusy: useIsSending(subscriptionKey(productId)) || isBusy,
  };
}
