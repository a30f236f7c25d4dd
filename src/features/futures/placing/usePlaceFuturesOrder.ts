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
import { onSessionEnd } from '@/session';
import { sendFuturesOrder } from '@/views/futures';
import { isSameForm, withoutQuantity } from '../form/FuturesOrderForm';
import { editForm, formStore } from '../form/formStore';
import type { FuturesOrderFormView } from '../form/useFuturesOrderForm';
import { confirmOrder } from './confirmOrder';
import { expiredBonusCheck, needsPayerChoice } from './orderPayment';
import { checkRequiredEntries, prepareOrder } from './prepareOrder';
import { useAreSettingsSettled } from './useAreSettingsSettled';

/** Further taps within this time count as part of the first. */
const REPEATED_TAP_MS = 1000;

/**
 * Ignores taps that follow too soon after an order. Once the order is placed, each of them extends
 * the pause: otherwise a user who keeps tapping would place it again or, after closing a position,
 * open the opposite one. `ignoresTaps` is true during that pause, so that the button can show it.
 */
function useTapPause() {
  const pause = useRef({ until: Number.NEGATIVE_INFINITY, isPlaced: false });
  const [ignoresTaps, setIgnoresTaps] = useState(false);
  const pauseUntil = (until: number, isPlaced: boolean) => {
    pause.current = { until, isPlaced };
    setIgnoresTaps(isPlaced);
  };
  const extend = () => {
    const until = Math.max(pause.current.until, performance.now() + REPEATED_TAP_MS);
    pauseUntil(until, true);
    setTimeout(
      () => pause.current.until === until && setIgnoresTaps(false),
      until - performance.now(),
    );
  };
  return {
    ignoresTaps,
    start: () => pauseUntil(tapTime() + REPEATED_TAP_MS, false),
    markPlaced: extend,
    /** Returns whether to ignore the current tap. If the order is placed, extends the pause. */
    ignoreTap() {
      const isRepeated = tapTime() < pause.current.until;
      if (isRepeated && pause.current.isPlaced) extend();
      return isRepeated;
    },
    end: () => pauseUntil(Number.NEGATIVE_INFINITY, false),
  };
}

/**
 * Last opening order that was refused, from either button; null once one is placed. If its bonus
 * has ended, the user's own money must not pay for the next order without asking.
 */
let refusedOrder: FuturesOrderRequest | null = null;
onSessionEnd(() => {
  refusedOrder = null;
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
  const tapPause = useTapPause();
  const areSettingsSettled = useAreSettingsSettled(view);

  async function send(request: FuturesOrderRequest) {
    const { form, unit, contract } = view;
    function clearForm() {
      const current = formStore.getState();
      // Keep what the user has entered since the order was sent, even if it is the same quantity
      // for another contract.
      const isUnchanged = contract.symbol === currentFuturesSymbol() && isSameForm(current, form);
      if (unit !== 'coins' || keepsQuantity.get() || !isUnchanged) return () => {};
      const cleared = withoutQuantity(current);
      editForm(() => cleared);
      return () => editForm((now) => (now === cleared ? current : now));
    }
    const bonusCheck = expiredBonusCheck(client, request);
    const outcome = await sendFuturesOrder(key, request, { clearForm, ...bonusCheck });
    if (!outcome) return;
    if (outcome.kind === 'placed') tapPause.markPlaced();
    if (opensPosition(request) && outcome.kind === 'refused') refusedOrder = request;
    if (opensPosition(request) && outcome.kind === 'placed') refusedOrder = null;
    // The order may have been refused because the settings have changed elsewhere.
    if (outcome.kind === 'refused') void reloadConfigs(client);
    reload();
  }

  function place() {
    if (tapPause.ignoreTap() || !checkFuturesAccountOpen()) return;
    if (!canSendOrNotify(key)) return;
    // After the sheet is closed, the next tap counts as a new one.
    const openConfirmation = () =>
      void confirmOrder(view, buys, (request) => void send(request)).then(tapPause.end);
    if (view.form.action === 'open' && view.bonusStatus === 'loading') {
      // The maximum quantity depends on the bonus. Open the sheet immediately, and wait for the
      // bonus there.
      if (!checkRequiredEntries(view)) return;
      tapPause.start();
      return openConfirmation();
    }
    const order = prepareOrder(view, buys);
    if (!order) return;
    tapPause.start();
    // Ask if the next order would be paid differently from the refused one: the user's own money
    // must not replace a bonus without asking.
    const hasPayerChanged =
      refusedOrder !== null &&
      opensPosition(order.request) &&
      refusedOrder.marginSource !== order.request.marginSource;
    // Ask if the price has passed the trigger price since the user typed it, or if there was no
    // price to compare it with.
    const { isPassed, isDirectionLate } = view.trigger;
    const isDirectionUnconfirmed = view.form.type === 'trigger' && (isPassed || isDirectionLate);
    const needsConfirmation =
      isDirectionUnconfirmed ||
      needsPayerChoice(view, order) ||
      hasPayerChanged ||
      (order.request.open && !areSettingsSettled);
    if (!needsConfirmation && !orderConfirmations[view.form.type].get()) void send(order.request);
    else openConfirmation();
  }

  return { place, isPlacing, ignoresTaps: tapPause.ignoresTaps };
}
