import { createStore } from 'zustand/vanilla';
import { onFuturesSymbolChange } from '@/data/futures/account';
import { decimalOrNull } from '@/lib/read';
import { onSignedIn } from '@/session';
import {
  EMPTY_FORM,
  type FuturesOrderForm,
  isAtMarket,
  toOpeningForm,
  withoutPricesAndQuantity,
} from './FuturesOrderForm';

export const formStore = createStore<FuturesOrderForm>(() => EMPTY_FORM);

export const editForm = (edit: (form: FuturesOrderForm) => FuturesOrderForm) =>
  formStore.setState(edit, true);

const clear = () => formStore.setState(EMPTY_FORM, true);

onSignedIn(() => {
  clear();
  return clear;
});
onFuturesSymbolChange(() => editForm(withoutPricesAndQuantity));

/** Switches the form to opening positions, for links that buy or sell. */
export const switchToOpening = () =>
  editForm((form) => (form.action === 'open' ? form : toOpeningForm(form)));

/**
 * Fills in a price from the order book or the ticker. Market orders ignore it, as it would be stale
 * when the user switches to a limit order later.
 */
export function fillOrderPrice(text: string) {
  const price = decimalOrNull(text);
  if (price === null) return;
  editForm((form) =>
    isAtMarket(form) ? form : { ...form, price, typedPrice: price, usesBestPrice: false },
  );
}

/** Changes the price that is filled in automatically from the last price. */
export const changePrefilledPrice = (change: (price: string) => string) =>
  editForm((form) => {
    const price = change(form.price);
    return price === form.price ? form : { ...form, price, typedPrice: '' };
  });
