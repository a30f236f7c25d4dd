import { expect, test } from 'vitest';
import { EMPTY_FORM, type FuturesOrderForm } from './FuturesOrderForm';
import { fillOrderPrice, formStore } from './formStore';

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
