import { expect, test } from 'vitest';
import { EMPTY_FORM, type FuturesOrderForm, isSameEntry, NO_TARGETS } from './FuturesOrderForm';
import { changeFilledPrice, editForm, fillOrderPrice, formStore } from './formStore';

test.each<[string, Partial<FuturesOrderForm>, string]>([
  ['with a limit', {}, '80046'],
  ['at the best price', { usesBestPrice: true }, '80046'],
  ['at market', { type: 'market' }, '79000'],
  ['planned, with a limit', { type: 'trigger' }, '80046'],
  ['planned, at market', { type: 'trigger', triggersMarket: true }, '79000'],
])('a price tapped in the order book beside an order %s', (_, form, price) => {
  formStore.setState({ ...EMPTY_FORM, price: '79000', ...form }, true);
  fillOrderPrice('80046');
  expect(formStore.getState().price).toBe(price);
});

const enter = (entry: Partial<FuturesOrderForm>) => editForm((form) => ({ ...form, ...entry }));

test.each<[string, boolean, () => void]>([
  ['a newer last price', true, () => changeFilledPrice(() => '80100')],
  ['a price of the order book', false, () => fillOrderPrice('79000')],
  ['another stop loss', false, () => enter({ targets: { ...NO_TARGETS, stopLoss: '7' } })],
  ['another kind of order', false, () => enter({ type: 'market' })],
])('after %s the form still holds what was sent: %s', (_, isSame, change) => {
  formStore.setState({ ...EMPTY_FORM, quantity: '0.5', targets: NO_TARGETS }, true);
  changeFilledPrice(() => '80000');
  const sent = formStore.getState();
  change();
  expect(isSameEntry(formStore.getState(), sent)).toBe(isSame);
});
