import { createStore } from 'zustand/vanilla';
import { findSymbol } from '@/data/markets';
import { currentSpotSymbol, onSpotSymbolChange } from '@/data/spot';
import { decimalOrNull } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';
import { onSignedIn } from '@/session';
import {
  clearVolume,
  emptyForm,
  givePrice,
  precisionsOf,
  type SpotFormKind,
  type SpotOrderForm,
  type SpotOrderUnit,
  typePrice,
} from './SpotOrderForm';

type Forms = Readonly<Record<SpotFormKind, SpotOrderForm>>;

const KINDS: readonly SpotFormKind[] = ['vertical', 'buy', 'sell'];

export const spotOrderForms = createStore<Forms>(() => ({
  vertical: emptyForm(true),
  buy: emptyForm(true),
  sell: emptyForm(false),
}));

export const editForm = (kind: SpotFormKind, edit: (form: SpotOrderForm) => SpotOrderForm) =>
  spotOrderForms.setState((forms) => ({ [kind]: edit(forms[kind]) }));

/** Side and type stay. */
function clearForms() {
  for (const kind of KINDS) {
    editForm(kind, (form) => ({ ...clearVolume(form), price: '', typedPrice: '' }));
  }
}

onSignedIn(() => {
  clearForms();
  return clearForms;
});
onSpotSymbolChange(clearForms);

const currentPrecisions = () => precisionsOf(findSymbol('spot', currentSpotSymbol()));

/** Puts a price that the user has tapped, in the order book or beside it, into a form: nothing but a number. */
export function fillOrderPrice(kind: SpotFormKind, sent: string) {
  const price = decimalOrNull(sent);
  if (price !== null) editForm(kind, (form) => typePrice(form, price, currentPrecisions()));
}

/** For the last price, which comes into a form and goes by itself. */
export const changeFilledPrice = (kind: SpotFormKind, change: (price: string) => string) =>
  editForm(kind, (form) => {
    const price = change(form.price);
    if (price === form.price) return form;
    return price ? givePrice(form, price, currentPrecisions()) : { ...form, price, typedPrice: '' };
  });

/** For links: they lead to an empty form. One that says what to do with the pair turns it to that side. */
export function beginOrder(side: string) {
  for (const kind of KINDS) editForm(kind, clearVolume);
  if (side) editForm('vertical', (form) => ({ ...form, isBuy: side === 'BUY' }));
}

/** Other versions of the app have kept a number. */
const readFlag = (value: unknown) => value === true || value === 1;

/** By side, whether market orders are sized in the base coin. */
const inBaseCoin = {
  buy: storedChoice('SpotMarketOrderUnitKey_true', readFlag, false, { of: 'user' }),
  sell: storedChoice('SpotMarketOrderUnitKey_false', readFlag, true, { of: 'user' }),
};

const choiceOf = (isBuy: boolean) => inBaseCoin[isBuy ? 'buy' : 'sell'];

/** What market orders of this side are sized in. */
export const useSpotOrderUnit = (isBuy: boolean): SpotOrderUnit =>
  useChoice(choiceOf(isBuy)) ? 'quantity' : 'amount';

export function chooseSpotOrderUnit(isBuy: boolean, unit: SpotOrderUnit) {
  for (const kind of KINDS) {
    editForm(kind, (form) => (form.isBuy === isBuy ? clearVolume(form) : form));
  }
  choiceOf(isBuy).set(unit === 'quantity');
}
