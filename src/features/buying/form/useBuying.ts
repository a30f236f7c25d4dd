import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useProtection } from '@/data/security';
import { isLocked, push, showInTurn } from '@/navigation';
import { isLost, RequestError, reasonOf } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { HasGone, whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import {
  coinsQuery,
  currenciesQuery,
  fetchQuote,
  isBuyable,
  limitsQuery,
  type Purchase,
  servicesQuery,
} from '../queries';
import {
  type BuyCryptoState,
  type BuyingChoice,
  choiceOf,
  FIRST_STEP,
  faultOf,
  purchaseOf,
  secondStep,
  stepBack,
  withChoice,
  withQuote,
} from './buyingForm';
import { orderTitle } from './order.lookUp';
import { placeOrder } from './placeOrder';

const isRefusal = (error: unknown): error is RequestError =>
  error instanceof RequestError && !isLost(error);

/** In the exchange's own words; empty where it hasn't answered. */
const wordsOf = (error: unknown): string => (isRefusal(error) ? error.msg : '');

function tellFailure(error: unknown) {
  if (error instanceof HasGone) return;
  log.warning(`coins for money: ${errorText(error)}`);
  const text = l10nTranslate('assets_retryError');
  showToast(isRefusal(error) ? reasonOf(error, text) : text);
}

/** For who has gone on to something else, or has yet to unlock the app: the order lapses unless it is paid. */
const offerToPay = ({ amount, payment, coin }: Purchase, goesWith: AbortSignal | undefined) =>
  showInTurn(() =>
    confirm({
      title: orderTitle({ amount, currency: payment.currency, coin: coin.crypto }),
      message: l10nTranslate('buying_payOutside'),
      confirmText: l10nTranslate('assets_goToPay'),
      cancelText: l10nTranslate('sending_later'),
      goesWith,
    }),
  );

/** The limits of what is chosen, as far as they are known. */
function useLimits(state: BuyCryptoState) {
  const choice = choiceOf(state);
  const query = useQuery(
    choice ? limitsQuery(choice) : { queryKey: ['buying', 'limits'], queryFn: skipToken },
  );
  const known = choice ? query.data : undefined;
  return {
    reason: wordsOf(query.error),
    isLoading: choice !== null && query.isFetching && !known,
    hasFailed: choice !== null && !query.isFetching && !known,
    isBought: known !== 'notBought',
    limits: known && known !== 'notBought' ? known : null,
    refetch: query.refetch,
  };
}

/** Buys coins in three steps: who sells them, what for what, and what that comes to. */
export function useBuying(onDepositSuccess?: (() => void) | null) {
  const client = useQueryClient();
  const { email } = useProtection();
  const services = useQuery(servicesQuery);
  const { isBusy, run } = useBusy();
  const [state, setState] = useState(FIRST_STEP);
  const limits = useLimits(state);
  const { currentStep, quote, readDisclaimer } = state;

  // Where there is one only, nobody has to choose it.
  const [only, ...others] = services.data ?? [];
  const service = state.service ?? (others.length === 0 && only ? only : null);
  const purchase = purchaseOf(state);
  const fault = limits.limits && faultOf(state, limits.limits);

  const canNext = {
    selectService: service !== null && email !== null,
    thirdPartyPayment: purchase !== null && limits.limits !== null && fault === null,
    paymentDetail: readDisclaimer,
  }[currentStep];

  async function loadOffer() {
    const [currencies, sold] = await whileLoading(
      Promise.all([client.fetchQuery(currenciesQuery), client.fetchQuery(coinsQuery)]),
    );
    const coins = sold.filter(isBuyable);
    if (currencies.length === 0 || coins.length === 0) throw new Error('nothing is sold');
    // What nobody had to choose was shown, and is what he has agreed to.
    setState((now) => secondStep({ ...now, service: now.service ?? service }, currencies, coins));
  }

  async function askQuote() {
    if (!purchase) return;
    const answer = await whileLoading(fetchQuote(purchase));
    setState((now) => withQuote(now, purchase, answer));
  }

  async function pay() {
    if (!purchase || !quote || !service) return;
    const { ended } = currentSession();
    const isHere = watchPlace();
    const page = await placeOrder(purchase, quote, service);
    if (!page) return;
    setState(FIRST_STEP);
    // The provider's page begins to load at once, also beneath the lock.
    if ((isLocked() || !isHere()) && !(await offerToPay(purchase, ended))) return;
    // What follows is no longer this button's business.
    void push('/buyCryptoPayScreen', page).then((isBack) => {
      if (!isBack) return;
      onDepositSuccess?.();
      void push('/buyCryptoOrderList');
    });
  }

  const steps = { selectService: loadOffer, thirdPartyPayment: askQuote, paymentDetail: pay };
  return {
    ...state,
    service,
    services,
    limits,
    fault,
    /** Null where there is none to write to. */
    email,
    isBusy,
    choose: (choice: BuyingChoice) => setState((now) => withChoice(now, choice)),
    acceptDisclaimer: (isRead: boolean) => setState((now) => ({ ...now, readDisclaimer: isRead })),
    next: canNext ? () => void run(() => steps[currentStep]().catch(tellFailure)) : undefined,
    previous: () => setState(stepBack),
  };
}

export type Buying = ReturnType<typeof useBuying>;
