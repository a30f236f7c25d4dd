import { useQueryClient } from '@tanstack/react-query';
import { findSymbol } from '@/data/markets';
import { useSendingPhase } from '@/data/sending';
import { currentSpotSymbol, useReloadSpotAccount, watchMarketOrder } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { lenientList, orElse, scalarText } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendOrder } from '@/views/trade';
import { enteredVolume } from '../form/orderCalculations';
import { clearVolume, isSameForm } from '../form/SpotOrderForm';
import { spotOrderForms, updateSpotForm } from '../form/spotOrderForms';
import type { SpotOrderFormView } from '../form/useSpotOrderForm';
import { spotOrderLookUp } from '../orders.lookUp';
import { coversOrder, findFundingOffer } from './findFundingOffer';
import {
  createLimitOrder,
  createMarketOrder,
  type OrderRequest,
  spentAmountOf,
} from './orderRequest';

/** Taps within this time place only one order. */
const REPEATED_TAP_MS = 1000;

/** IDs of the placed orders. */
const readIds = orElse(lenientList(scalarText), []);

/** Returns null if something is missing, after telling the user what. */
function createRequestOrNotify(form: SpotOrderFormView): OrderRequest | null {
  // `form` contains the market data as well.
  if (toDecimalOrZero(enteredVolume(form, form)).isZero()) {
    showToast(l10nTranslate('trade_inputVol'));
    return null;
  }
  if (!form.isLimit) {
    // A size must be converted at a live price, not at a stale one.
    const market = form.isPriceLive ? form : { ...form, lastPrice: '' };
    const request = createMarketOrder(form, market, form.symbol);
    if (!request) showToast(l10nTranslate('trade_noPriceYet'));
    return request;
  }
  if (!toDecimalOrZero(form.price).isZero()) return createLimitOrder(form, form.symbol);
  showToast(l10nTranslate('trade_inputPrice'));
  return null;
}

/**
 * Returns the handler and the state of a form's order button. All spot orders are sent here.
 * Several quick taps place one order, as displayed at the last tap. If the balance is too low,
 * offers a transfer or a deposit. Shows the outcome and clears the form.
 */
export function usePlaceSpotOrder(form: SpotOrderFormView) {
  const client = useQueryClient();
  const reload = useReloadSpotAccount();
  // The same key in all layouts. Otherwise users could change the layout and send an order again
  // while its outcome is being checked.
  const key = `spot order ${form.symbol} ${form.isBuy ? 'buy' : 'sell'}`;
  const phase = useSendingPhase(key);

  async function place() {
    const request = createRequestOrNotify(form);
    if (!request) return;
    const spent = spentAmountOf(request);
    const orderedForm = spotOrderForms.getState()[form.kind];
    // Clears the form only if it still contains this order. What the user has entered in the
    // meantime stays, even if it is the same amount for another pair. Returns a function that
    // restores the form.
    function clearForm() {
      const current = spotOrderForms.getState()[form.kind];
      if (form.symbol !== currentSpotSymbol() || !isSameForm(current, orderedForm)) return () => {};
      const cleared = clearVolume(current);
      updateSpotForm(form.kind, () => cleared);
      return () => updateSpotForm(form.kind, (latest) => (latest === cleared ? current : latest));
    }
    let offerFunds = null as (() => Promise<void>) | null;
    const outcome = await sendOrder(
      {
        key,
        path: '/spot/api/order/create',
        // The exchange's own name of the pair. `spotOrderLookUp` needs the app's name instead.
        body: { ...request, symbol: findSymbol('spot', form.symbol)?.record.symbol ?? form.symbol },
        read: readIds,
        lookUp: spotOrderLookUp(request, form.unit === 'amount' ? undefined : form.quantity),
        pause: REPEATED_TAP_MS,
        async checkBeforeSending() {
          offerFunds = await findFundingOffer(form, spent, client);
          return offerFunds === null;
        },
        hasSlowCheck: !coversOrder(form, spent),
      },
      {
        placed: l10nTranslate('trade_createOrderSuccess'),
        watcher: form.isLimit ? null : watchMarketOrder(form.symbol),
        orderIdOf: (ids) => ids?.[0],
        clearForm,
      },
    );
    if (outcome) reload();
    else await offerFunds?.();
  }

  // In later phases the button is active again. A tap then shows what the user has to wait for.
  return { place, isPlacing: phase === 'sending', waitsForTaps: phase === 'waiting' };
}
