import { createStore } from 'zustand/vanilla';
import { findSymbol } from '@/data/markets';
import { currentSpotSymbol, onSpotSymbolChange } from '@/data/spot';
import { decimalOrNull } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import { onSignedIn } from '@/session';
import {
  autofillPrice,
  clearVolume,
  emptyForm,
  enterPrice,
  precisionsOf,
  type SpotFormKind,
  type SpotOrderForm,
  type SpotOrderUnit,
} from './SpotOrderForm';

type Forms = Readonly<Record<SpotFormKind, SpotOrderForm>>;

const KINDS: readonly SpotFormKind[] = ['bothSides', 'buy', 'sell'];

export const spotOrderForms = createStore<Forms>(() => ({
  bothSides: emptyForm({ isBuy: true }),
  buy: emptyForm({ isBuy: true }),
  sell: emptyForm({ isBuy: false }),
}));

export const updateSpotForm = (kind: SpotFormKind, edit: (form: SpotOrderForm) => SpotOrderForm) =>
  spotOrderForms.setState((forms) => ({ [kind]: edit(forms[kind]) }));

/** Clears sizes and prices. Side and order type stay. */
function clearForms() {
  for (const kind of KINDS) {
    updateSpotForm(kind, (form) => ({ ...clearVolume(form), price: '', typedPrice: '' }));
  }
}

onSignedIn(() => {
  clearForms();
  return clearForms;
});
onSpotSymbolChange(clearForms);

const currentPrecisions = () => precisionsOf(findSymbol('spot', currentSpotSymbol()));

/**
 * Fills in a price that the user has tapped in or beside the order book. Ignores anything that
 * isn't a number.
 */
export function fillOrderPrice(kind: SpotFormKind, text: string) {
  const price = decimalOrNull(text);
  if (price !== null) updateSpotForm(kind, (form) => enterPrice(form, price, currentPrecisions()));
}

/** Updates or removes a price that was filled in automatically. */
export const updateAutofilledPrice = (kind: SpotFormKind, change: (price: string) => string) =>
  updateSpotForm(kind, (form) => {
    const price = change(form.price);
    if (price === form.price) return form;
    return price
      ? autofillPrice(form, price, currentPrecisions())
      : { ...form, price, typedPrice: '' };
  });

/**
 * Prepares the forms when a link is opened: clears their sizes, and selects the link's side, if it
 * has one.
 */
export function resetSpotForms(side: string) {
  for (const kind of KINDS) updateSpotForm(kind, clearVolume);
  if (side) updateSpotForm('bothSides', (form) => ({ ...form, isBuy: side === 'BUY' }));
}

/** Other versions of the app store a number instead of a boolean. */
const readFlag = (value: unknown) => value === true || value === 1;

/** Whether market orders are sized in the base coin, for each side. */
const inBaseCoin = {
  buy: storedSetting('SpotMarketOrderUnitKey_true', readFlag, false, { of: 'user' }),
  sell: storedSetting('SpotMarketOrderUnitKey_false', readFlag, true, { of: 'user' }),
};

const inBaseCoinSetting = (isBuy: boolean) => inBaseCoin[isBuy ? 'buy' : 'sell'];

/** Returns the unit in which market orders of this side are sized. */
export const useSpotOrderUnit = (isBuy: boolean): SpotOrderUnit =>
  useStoredSetting(inBaseCoinSetting(isBuy)) ? 'quantity' : 'amount';

export function setSpotOrderUnit(isBuy: boolean, unit: SpotOrderUnit) {
  for (const kind of KINDS) {
    updateSpotForm(kind, (form) => (form.isBuy === isBuy ? clearVolume(form) : form));
  }
  inBaseCoinSetting(isBuy).set(unit === 'quantity');
}
