/*
 * Tests how prices get into the shared form store and which changes make a form differ from one
 * sent earlier. The store outlives a single test, so each case first replaces its whole state.
 */
import { expect, test } from 'vitest';
import { EMPTY_FORM, type FuturesOrderForm, isSameForm, NO_TARGETS } from './FuturesOrderForm';
import { changePrefilledPrice, editForm, fillOrderPrice, formStore } from './formStore';

test.each<[string, Partial<FuturesOrderForm>, string]>([
  ['limit order', {}, '80046'],
  ['order at the best price', { usesBestPrice: true }, '80046'],
  ['market order', { type: 'market' }, '79000'],
  ['trigger order with a limit price', { type: 'trigger' }, '80046'],
  ['trigger order at market price', { type: 'trigger', triggersMarket: true }, '79000'],
])('fills in a price tapped in the order book, except for market orders: %s', (_, form, price) => {
  // The old price of 79000 shows whether the tap had an effect: forms that execute at the market's
  // price must keep it.
  formStore.setState({ ...EMPTY_FORM, price: '79000', ...form }, true);
  fillOrderPrice('80046');
  expect(formStore.getState().price).toBe(price);
});

const enter = (entry: Partial<FuturesOrderForm>) => editForm((form) => ({ ...form, ...entry }));

// The changes are functions because they may only run after the form has been set up and
// remembered.
test.each<[string, boolean, () => void]>([
  ['an update of the last price', true, () => changePrefilledPrice(() => '80100')],
  ['a tap on a price in the order book', false, () => fillOrderPrice('79000')],
  ['a change of the stop loss', false, () => enter({ targets: { ...NO_TARGETS, stopLoss: '7' } })],
  ['a change of the order type', false, () => enter({ type: 'market' })],
])('considers the form unchanged after %s: %s', (_, isSame, change) => {
  formStore.setState({ ...EMPTY_FORM, quantity: '0.5', targets: NO_TARGETS }, true);
  // Fills in the price as an automatic one, which leaves `typedPrice` empty. A tap in the order
  // book sets `typedPrice`, so it counts as a change by the user.
  changePrefilledPrice(() => '80000');
  const sentForm = formStore.getState();
  change();
  expect(isSameForm(formStore.getState(), sentForm)).toBe(isSame);
});
