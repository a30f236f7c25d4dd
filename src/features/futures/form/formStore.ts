import { createStore } from 'zustand/vanilla';
import { onFuturesSymbolChange } from '@/data/futures/account';
import { decimalOrNull } from '@/lib/read';
import { onSignedIn } from '@/session';
import {
  asOpening,
  EMPTY_FORM,
  type FuturesOrderForm,
  forAnotherContract,
  isAtMarket,
} from './FuturesOrderForm';

export const formStore = createStore<FuturesOrderForm>(() => EMPTY_FORM);

export const editForm = (edit: (form: FuturesOrderForm) => FuturesOrderForm) =>
  formStore.setState(edit, true);

const clear = () => formStore.setState(EMPTY_FORM, true);

onSignedIn(() => {
  clear();
  return clear;
});
onFuturesSymbolChange(() => editForm(forAnotherContract));

/** For links that lead here to buy or sell: both open a position. */
export const beginOpening = () =>
  editForm((form) => (form.action === 'open' ? form : asOpening(form)));

/**
 * Puts a price from the order book or the ticker into the form: nothing but a number. At market there is
 * none to fill in, and later it would be an old one.
 */
export function fillOrderPrice(sent: string) {
  const price = decimalOrNull(sent);
  if (price === null) return;
  editForm((form) =>
    isAtMarket(form) ? form : { ...form, price, typedPrice: price, usesBestPrice: false },
  );
}

/** For the last price, which comes into the form and goes by itself. */
export const changeFilledPrice = (change: (price: string) => string) =>
  editForm((form) => {
    const price = change(form.price);
    return price === form.price ? form : { ...form, price, typedPrice: '' };
  });
