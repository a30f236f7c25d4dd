import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useVerificationMethods } from '@/data/security';
import { isLocked, push, queuePrompt } from '@/navigation';
import { failureMessageOf, isNetworkOrServerError, RequestError } from '@/net/http';
import { describeError, log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { blockPageWhile, UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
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
  findAmountProblem,
  INITIAL_BUYING_STATE,
  paymentAndCoinOf,
  purchaseOf,
  startPaymentStep,
  stepBack,
  withChoice,
  withQuote,
} from './buyingForm';
import { orderTitle } from './order.lookUp';
import { placeOrder } from './placeOrder';

const isRefusal = (error: unknown): error is RequestError =>
  error instanceof RequestError && !isNetworkOrServerError(error);

/** Returns the exchange's reason for a refusal, or an empty string if there was no response. */
const refusalReasonOf = (error: unknown): string => (isRefusal(error) ? error.msg : '');

function showFailure(error: unknown) {
  if (error instanceof UserLeftError) return;
  log.warning(`Buying coins failed: ${describeError(error)}`);
  const text = l10nTranslate('assets_retryError');
  showToast(isRefusal(error) ? failureMessageOf(error, text) : text);
}

/** Asks users who have left the page or locked the app whether to pay now. Unpaid orders expire. */
const offerToPay = ({ amount, payment, coin }: Purchase, sessionEnded: AbortSignal | undefined) =>
  queuePrompt(() =>
    confirm({
      title: orderTitle({ amount, currency: payment.currency, coin: coin.crypto }),
      message: l10nTranslate('buying_payOutside'),
      confirmText: l10nTranslate('assets_goToPay'),
      cancelText: l10nTranslate('sending_later'),
      signal: sessionEnded,
    }),
  );

/** Loads the minimum and maximum amount for the chosen payment method and coin. */
function useLimits(state: BuyCryptoState) {
  const choice = paymentAndCoinOf(state);
  const query = useQuery(
    choice ? limitsQuery(choice) : { queryKey: ['buying', 'limits'], queryFn: skipToken },
  );
  const loaded = choice ? query.data : undefined;
  return {
    reason: refusalReasonOf(query.error),
    isLoading: choice !== null && query.isFetching && !loaded,
    hasFailed: choice !== null && !query.isFetching && !loaded,
    canBuy: loaded !== 'notAvailable',
    /** Null if unknown, or if the coin can't be bought with this payment method. */
    range: loaded && loaded !== 'notAvailable' ? loaded : null,
    refetch: query.refetch,
  };
}

/**
 * State of the purchase form. Its three steps are the provider (`service`), then the amount,
 * payment method and coin, then the quote.
 */
export function useBuyingForm(onDepositSuccess?: (() => void) | null) {
  const client = useQueryClient();
  const { email } = useVerificationMethods();
  const services = useQuery(servicesQuery);
  const { isBusy, run } = useBusy();
  const [state, setState] = useState(INITIAL_BUYING_STATE);
  const limits = useLimits(state);
  const { currentStep, quote, readDisclaimer } = state;

  // A single provider is chosen automatically.
  const [firstService, ...otherServices] = services.data ?? [];
  const service =
    state.service ?? (otherServices.length === 0 && firstService ? firstService : null);
  const purchase = purchaseOf(state);
  const amountProblem = limits.range && findAmountProblem(state, limits.range);

  const canContinue = {
    selectService: service !== null && email !== null,
    thirdPartyPayment: purchase !== null && limits.range !== null && amountProblem === null,
    paymentDetail: readDisclaimer,
  }[currentStep];

  async function loadPaymentOptions() {
    const [currencies, allCoins] = await blockPageWhile(
      Promise.all([client.fetchQuery(currenciesQuery), client.fetchQuery(coinsQuery)]),
    );
    const coins = allCoins.filter(isBuyable);
    if (currencies.length === 0 || coins.length === 0)
      throw new Error('The exchange offers no currencies or no coins');
    // Keep the provider that was chosen automatically, as the user has seen and accepted it.
    setState((current) =>
      startPaymentStep({ ...current, service: current.service ?? service }, currencies, coins),
    );
  }

  async function loadQuote() {
    if (!purchase) return;
    const newQuote = await blockPageWhile(fetchQuote(purchase));
    setState((current) => withQuote(current, purchase, newQuote));
  }

  async function pay() {
    if (!purchase || !quote || !service) return;
    const { ended } = currentSession();
    const isStillHere = createStillHereCheck();
    const page = await placeOrder(purchase, quote, service);
    if (!page) return;
    setState(INITIAL_BUYING_STATE);
    // Ask first if the app is locked: the provider's page would start loading behind the lock
    // screen.
    if ((isLocked() || !isStillHere()) && !(await offerToPay(purchase, ended))) return;
    // Don't wait for the payment, otherwise the button would stay busy.
    void push('/buyCryptoPayScreen', page).then((hasFinished) => {
      if (!hasFinished) return;
      onDepositSuccess?.();
      void push('/buyCryptoOrderList');
    });
  }

  const steps = {
    selectService: loadPaymentOptions,
    thirdPartyPayment: loadQuote,
    paymentDetail: pay,
  };
  return {
    ...state,
    service,
    services,
    limits,
    amountProblem,
    /** Null if the account has no email address. */
    email,
    isBusy,
    choose: (choice: BuyingChoice) => setState((current) => withChoice(current, choice)),
    setReadDisclaimer: (isRead: boolean) =>
      setState((current) => ({ ...current, readDisclaimer: isRead })),
    next: canContinue ? () => void run(() => steps[currentStep]().catch(showFailure)) : undefined,
    previous: () => setState(stepBack),
  };
}

export type BuyingForm = ReturnType<typeof useBuyingForm>;
