import { useQueryClient } from '@tanstack/react-query';
import { forgetSpot } from '@/data/assets/accounts';
import {
  forgetEarn,
  reloadEarn,
  type Subscription,
  subscription,
  subscriptionKey,
} from '@/data/earn';
import { isUnopposedOrTell, useIsSending } from '@/data/sending';
import { push } from '@/navigation';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { earnAmount } from '@/views/earn';
import { sendAndTell } from '@/views/sending';
import { findObjection } from './findObjection';

/** What the page of the result shows. */
export interface Subscribed {
  readonly coin: string;
  readonly amount: string;
  /** Why nothing was subscribed; null when it was. */
  readonly failure: string | null;
  /** Null where only its record was found. */
  readonly positionId: string | null;
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    earnSubscription: Subscribed;
  }
}

/** Subscribes once, and leads to what came of it. */
export function useSubscribe(productId: string, onDone: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  async function send(order: Subscription) {
    const { coin } = order.product;
    const amount = earnAmount(order.amount);
    const isHere = watchPlace();
    /** Whoever has gone on to another page is told in passing. */
    const show = (result: Partial<Subscribed>, inPassing: () => void) =>
      isHere()
        ? void push('/earnSubscribeResultScreen', {
            result: { coin, amount, failure: null, positionId: null, ...result },
          })
        : inPassing();
    const outcome = await sendAndTell(
      {
        ...subscription(order),
        mayLeave: () => isUnopposedOrTell(findObjection(client, order)),
        decides: true,
      },
      {
        onPlaced: ({ data }, { say }) =>
          show({ positionId: data?.positionId ?? null }, () =>
            say(l10nTranslate('assets_subscribeSuccess'), 'success'),
          ),
        onRefused(refusal, { say }) {
          const { message } = refusal;
          const reason = reasonOf(refusal, l10nTranslate('assets_subscribeFailedDefaultTips'));
          const inPassing = () => say(reason);
          if (message) show({ failure: message }, inPassing);
          else inPassing();
        },
      },
    );
    if (!outcome) return;
    // Nor may the form offer once more what may have been carried out.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      onDone();
      forgetSpot(client, [coin]);
      forgetEarn(client, [coin]);
    }
    void reloadEarn(client);
  }
  return {
    subscribe: (order: Subscription) => void run(() => send(order)),
    isBusy: useIsSending(subscriptionKey(productId)) || isBusy,
  };
}
