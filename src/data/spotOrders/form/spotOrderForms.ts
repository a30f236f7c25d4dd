import { createStore } from 'zustand/vanilla';
import { findSymbol } from '@/data/markets';
import { onSignedIn } from '@/session';
import { keepSpotOrderUnit } from './orderUnits';
import {
  clearVolume,
  emptyForm,
  precisionsOf,
  type SpotFormKind,
  type SpotOrderForm,
  type SpotOrderUnit,
  typePrice,
} from './SpotOrderForm';
import { currentSpotSymbol, keepSpotSymbol, onSpotSymbolReplaced } from './tradedSymbol';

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
  for (const kind of KINDS) editForm(kind, (form) => ({ ...clearVolume(form), price: '' }));
}

onSignedIn(() => {
  clearForms();
  return clearForms;
});
onSpotSymbolReplaced(clearForms);

/** Puts a price from the order book, the chart or the ticker into a form. */
export function fillOrderPrice(kind: SpotFormKind, price: string) {
  const precisions = precisionsOf(findSymbol('spot', currentSpotSymbol()));
  editForm(kind, (form) => typePrice(form, price, precisions));
}

/** For a link that says what to do with the pair: the form with both sides turns to one of them. */
export const chooseSpotSide = (isBuy: boolean) =>
  editForm('vertical', (form) => (form.isBuy === isBuy ? form : { ...clearVolume(form), isBuy }));

/** Goes to another pair. Prices and volumes of the last one would be wrong there. */
export function chooseSpotSymbol(symbol: string) {
  if (symbol === currentSpotSymbol()) return;
  clearForms();
  keepSpotSymbol(symbol);
}

export function chooseSpotOrderUnit(isBuy: boolean, unit: SpotOrderUnit) {
  for (const kind of KINDS) {
    editForm(kind, (form) => (form.isBuy === isBuy ? clearVolume(form) : form));
  }
  keepSpotOrderUnit(isBuy, unit);
}
