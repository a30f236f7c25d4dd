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
import { isFreeOrTell, tapTime, useSendingPhase } from '@/data/sending';
import { checkFuturesAccountOpen } from '@/navigation';
import { onSignedIn } from '@/session';
import { sendFuturesOrder } from '@/views/futures';
import { isSameEntry, withoutQuantity } from '../form/FuturesOrderForm';
import { editForm, formStore } from '../form/formStore';
import type { FuturesOrderFormView } from '../form/useFuturesOrderForm';
import { confirmOrder } from './confirmOrder';
import { lookAtBonus, needsChoice } from './orderPayment';
import { isFilledIn, prepareOrder } from './prepareOrder';
import { useAreTermsRead } from './useAreTermsRead';

/** A second tap within this time belongs to the first. */
const PAUSE_MS = 1000;

/**
 * So do those that go on and on over the answer, once that has placed the order: the quantity may still stand
 * there, and a button that has closed a position would open the opposite one. As long as a tap would begin
 * nothing for that reason, `goesOn`: the button shows it.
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
 * An opening order that was refused, from either button, until one is placed. Its bonus may be gone:
 * nobody else pays for the next one unasked.
 */
let refused: FuturesOrderRequest | null = null;
onSignedIn(() => () => {
  refused = null;
});

/**
 * A button of the form: `const { place, isPlacing, isInBurst } = usePlaceFuturesOrder(form, buys)`. It
 * orders what was entered, once, after the user has confirmed it: at the prices of the tap that lets it go.
 */
export function usePlaceFuturesOrder(view: FuturesOrderFormView, buys: boolean) {
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  // Whoever wants out doesn't wait for a lost order that opens, nor one side for the other.
  const key = `futures order ${view.contract.symbol} ${view.form.action} ${buys ? 'buy' : 'sell'}`;
  // Once the form is free again, a tap says what it waits for.
  const isPlacing = useSendingPhase(key) === 'sending';
  const burst = useBurst();
  const areTermsRead = useAreTermsRead(view);

  async function send(request: FuturesOrderRequest) {
    const { form, unit, contract } = view;
    function clearForm() {
      const ordered = formStore.getState();
      // What is entered while the order is on its way stays: it may be as much, of another contract.
      const isOrdered = contract.symbol === currentFuturesSymbol() && isSameEntry(ordered, form);
      if (unit !== 'coins' || keepsQuantity.get() || !isOrdered) return () => {};
      const cleared = withoutQuantity(ordered);
      editForm(() => cleared);
      return () => editForm((now) => (now === cleared ? ordered : now));
    }
    const look = lookAtBonus(client, request);
    const outcome = await sendFuturesOrder(key, request, { clearForm, ...look });
    if (!outcome) return;
    if (outcome.kind === 'placed') burst.placed();
    if (opensPosition(request) && outcome.kind === 'refused') refused = request;
    if (opensPosition(request) && outcome.kind === 'placed') refused = null;
    // It may have been refused because they are others now.
    if (outcome.kind === 'refused') void reloadConfigs(client);
    reload();
  }

  function place() {
    if (burst.isSame() || !checkFuturesAccountOpen()) return;
    if (!isFreeOrTell(key)) return;
    // Whoever closes the sheet begins anew.
    const ask = () =>
      void confirmOrder(view, buys, (request) => void send(request)).then(burst.end);
    if (view.form.action === 'open' && view.bonus === 'awaited') {
      // What can be opened depends on it: the sheet waits for that, not the user's tap.
      if (!isFilledIn(view)) return;
      burst.begin();
      return ask();
    }
    const order = prepareOrder(view, buys);
    if (!order) return;
    burst.begin();
    // What the bonus can't carry is never sent unasked with the user's own money.
    const isPayerNew =
      refused !== null &&
      opensPosition(order.request) &&
      refused.marginSource !== order.request.marginSource;
    // It was typed for the way that the market has gone since, or before there was a price.
    const { isPassed, isLater } = view.trigger;
    const isWayUnread = view.form.type === 'trigger' && (isPassed || isLater);
    const needsAnswer =
      isWayUnread ||
      needsChoice(view, order) ||
      isPayerNew ||
      (order.request.open && !areTermsRead);
    if (!needsAnswer && !orderConfirmations[view.form.type].get()) void send(order.request);
    else ask();
  }

  return { place, isPlacing, isInBurst: burst.goesOn };
}
