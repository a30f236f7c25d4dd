import { useQueryClient } from '@tanstack/react-query';
import { findSymbol } from '@/data/markets';
import { useSendingPhase } from '@/data/sending';
import { currentSpotSymbol, marketOrderNews, useReloadSpotAccount } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { lenientList, orElse, textForm } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendOrder } from '@/views/trade';
import { enteredVolume } from '../form/figures';
import { clearVolume, isSameEntry } from '../form/SpotOrderForm';
import { editForm, spotOrderForms } from '../form/spotOrderForms';
import type { SpotOrderFormView } from '../form/useSpotOrderForm';
import { findOrder } from '../orders.lookUp';
import { balanceReaches, findFunds } from './findFunds';
import { limitOrder, marketOrder, type OrderRequest, spentBy } from './orderRequest';

/** Taps within this time are one order. */
const BURST_MS = 1000;

/** Of the orders that were placed. */
const readIds = orElse(lenientList(textForm), []);

/** Null when something is missing; the user has been told what. */
function requestOf(form: SpotOrderFormView): OrderRequest | null {
  if (toDecimalOrZero(enteredVolume(form, form)).isZero()) {
    showToast(l10nTranslate('trade_inputVol'));
    return null;
  }
  if (!form.isLimit) {
    // What is converted must be so at the price of now.
    const market = form.isPriceLive ? form : { ...form, lastPrice: '' };
    const request = marketOrder(form, market, form.symbol);
    if (!request) showToast(l10nTranslate('trade_noPriceYet'));
    return request;
  }
  if (!toDecimalOrZero(form.price).isZero()) return limitOrder(form, form.symbol);
  showToast(l10nTranslate('trade_inputPrice'));
  return null;
}

/**
 * The order button of a form: `const { place, isPlacing, isInBurst } = usePlaceSpotOrder(form)`. It orders what
 * was on screen at the last tap of a burst, once, helps when the balance doesn't reach, says what came of it
 * and clears the form. Every spot order leaves here.
 */
export function usePlaceSpotOrder(form: SpotOrderFormView) {
  const client = useQueryClient();
  const reload = useReloadSpotAccount();
  // The same in each layout: who changes that can't send an order again that is still looked for.
  const key = `spot order ${form.symbol} ${form.isBuy ? 'buy' : 'sell'}`;
  const phase = useSendingPhase(key);

  async function place() {
    const request = requestOf(form);
    if (!request) return;
    const spent = spentBy(request);
    const ordered = spotOrderForms.getState()[form.kind];
    // What is entered while the order is on its way stays: it may be the same sum, for another pair.
    function clearForm() {
      const before = spotOrderForms.getState()[form.kind];
      if (form.symbol !== currentSpotSymbol() || !isSameEntry(before, ordered)) return () => {};
      const cleared = clearVolume(before);
      editForm(form.kind, () => cleared);
      return () => editForm(form.kind, (now) => (now === cleared ? before : now));
    }
    let offerFunds = null as (() => Promise<void>) | null;
    const outcome = await sendOrder(
      {
        key,
        path: '/spot/api/order/create',
        // As the exchange lists the pair. Orders are looked for by the app's own name.
        body: { ...request, symbol: findSymbol('spot', form.symbol)?.record.symbol ?? form.symbol },
        read: readIds,
        find: findOrder(request, form.unit === 'amount' ? undefined : form.quantity),
        pause: BURST_MS,
        async mayLeave() {
          offerFunds = await findFunds(form, spent, client);
          return offerFunds === null;
        },
        decides: !balanceReaches(form, spent),
      },
      {
        placed: l10nTranslate('trade_createOrderSuccess'),
        news: form.isLimit ? null : marketOrderNews(form.symbol),
        idIn: (ids) => ids?.[0],
        clearForm,
      },
    );
    if (outcome) reload();
    else await offerFunds?.();
  }

  // Once the form is free again, a tap says what it waits for.
  return { place, isPlacing: phase === 'sending', isInBurst: phase === 'waiting' };
}
