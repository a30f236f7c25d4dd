import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import {
  currentFuturesSymbol,
  keepsQuantity,
  orderConfirmations,
  reloadConfigs,
} from '@/data/futures/account';
import {
  type FuturesOrderRequest,
  opensPosition,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import { canSendOrNotify, tapTime, useSendingPhase } from '@/data/sending';
import { checkFuturesAccountOpen } from '@/navigation';
import { onSignedIn } from '@/session';
import { sendFuturesOrder } from '@/views/futures';
import { isSameEntry, withoutQuantity } from '../form/FuturesOrderForm';
import { editForm, formStore } from '../form/formStore';
import type { FuturesOrderFormView } from '../form/useFuturesOrderForm';
import { confirmOrder } from './confirmOrder';
import { expiredBonusCheck, needsPayerChoice } from './orderPayment';
import { checkRequiredEntries, prepareOrder } from './prepareOrder';
import { useAreSettingsSettled } from './useAreSettingsSettled';

/** Further taps within this time count as part of the first. */
const PAUSE_MS = 1000;

/**
 * Ignores taps that follow too soon after an order. Once the order is placed, each of them extends
 * the pause: otherwise a user who keeps tapping would place it again or, after closing a position,
 * open the opposite one. `goesOn` is true during that pause, so that the button can show it.
 */
function useBurst() {
  const last = useRef({ until: Number.NEGATIVE_INFINITY, isPlaced: false });
  const [goesOn, setGoesOn] = useState(false);
  const lastUntil = (until: number, isPlaced: boolean) => {
    last.current = { until, isPlaced };
    setGoesOn(isPlaced);
  };
  const outlast = () => {
    const until = Math.max(last.current.until, performance.now() + PAUSE_MS);
    lastUntil(until, true);
    setTimeout(() => last.current.until === until && setGoesOn(false), until - performance.now());
  };
  return {
    goesOn,
    begin: () => lastUntil(tapTime() + PAUSE_MS, false),
    placed: outlast,
    isSame() {
      const isSame = tapTime() < last.current.until;
      if (isSame && last.current.isPlaced) outlast();
      return isSame;
    },
    end: () => lastUntil(Number.NEGATIVE_INFINITY, false),
  };
}

/**
 * Last opening order that was refused, from either button; null once one is placed. If its bonus
 * has ended, the user's own money must not pay for the next order without asking.
 */
let refused: FuturesOrderRequest | null = null;
onSignedIn(() => () => {
  refused = null;
});

/**
 * Places the order of one button, after the user has confirmed it if necessary. Uses the prices at
 * the time of the last tap.
 */
export function usePlaceFuturesOrder(view: FuturesOrderFormView, buys: boolean) {
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  // Closing doesn't wait for an opening order whose response is missing, and buying doesn't wait
  // for selling.
  const key = `futures order ${view.contract.symbol} ${view.form.action} ${buys ? 'buy' : 'sell'}`;
  // False as soon as the form is unlocked, even if there is no response yet. A tap then shows what
  // it has to wait for.
  const isPlacing = useSendingPhase(key) === 'sending';
  const burst = useBurst();
  const areTermsRead = useAreSettingsSettled(view);

  async function send(request: FuturesOrderRequest) {
    const { form, unit, contract } = view;
    function clearForm() {
      const ordered = formStore.getState();
      // Keep what the user has entered since the order was sent. It can be the same quantity for
      // another contract.
      const isOrdered = contract.symbol === currentFuturesSymbol() && isSameEntry(ordered, form);
      if (unit !== 'coins' || keepsQuantity.get() || !isOrdered) return () => {};
      const cleared = withoutQuantity(ordered);
      editForm(() => cleared);
      return () => editForm((now) => (now === cleared ? ordered : now));
    }
    const look = expiredBonusCheck(client, request);
    const outcome = await sendFuturesOrder(key, request, { clearForm, ...look });
    if (!outcome) return;
    if (outcome.kind === 'placed') burst.placed();
    if (opensPosition(request) && outcome.kind === 'refused') refused = request;
    if (opensPosition(request) && outcome.kind === 'placed') refused = null;
    // The order may have been refused because the settings have changed elsewhere.
    if (outcome.kind === 'refused') void reloadConfigs(client);
    reload();
  }

  function place() {
    if (burst.isSame() || !checkFuturesAccountOpen()) return;
    if (!canSendOrNotify(key)) return;
    // After the sheet is closed, the next tap counts as a new one.
    const ask = () =>
      void confirmOrder(view, buys, (request) => void send(request)).then(burst.end);
    if (view.form.action === 'open' && view.bonus === 'awaited') {
      // The maximum quantity depends on the bonus. Open the sheet immediately, and wait for the
      // bonus there.
      if (!checkRequiredEntries(view)) return;
      burst.begin();
      return ask();
    }
    const order = prepareOrder(view, buys);
    if (!order) return;
    burst.begin();
    // Ask if the next order would be paid differently from the refused one: the user's own money
    // must not replace a bonus without asking.
    const isPayerNew =
      refused !== null &&
      opensPosition(order.request) &&
      refused.marginSource !== order.request.marginSource;
    // Ask if the price has passed the trigger price since the user typed it, or if there was no
    // price to compare it with.
    const { isPassed, isLater } = view.trigger;
    const isWayUnread = view.form.type === 'trigger' && (isPassed || isLater);
    const needsAnswer =
      isWayUnread ||
      needsPayerChoice(view, order) ||
      isPayerNew ||
      (order.request.open && !areTermsRead);
    if (!needsAnswer && !orderConfirmations[view.form.type].get()) void send(order.request);
    else ask();
  }

  return { place, isPlacing, isInBurst: burst.goesOn };
}
