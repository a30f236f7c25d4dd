/*
 * Checks which tab and child are shown, both from remembered ids and for a list that another
 * screen wants. The cases share three tabs: favourites, stocks, and one with ordinary spot lists.
 */
import { expect, test } from 'vitest';
import { type MarketTab, tabShown } from '@/data/markets/tabs';
import { childShown, placesOf } from './places';

/**
 * Fills every field with a neutral value, so that the tabs below state just what matters to the
 * lookup.
 */
const tab = (id: number, fields: Partial<MarketTab>): MarketTab => ({
  id,
  title: String(id),
  dataType: '',
  ruleType: '',
  scope: '',
  quoteCoin: '',
  showCount: null,
  sort: 0,
  isDefault: 0,
  fixedType: '',
  tradfiCategory: '',
  loginTip: '',
  emptyTip: '',
  tradfiConfig: null,
  children: [],
  ...fields,
});

const own = tab(1, {
  dataType: 'WATCHLIST',
  children: [tab(11, { scope: 'SPOT' }), tab(12, { scope: 'FUTURES' })],
});
const stocks = tab(2, { fixedType: 'TRADFI', scope: 'FUTURES' });
const crypto = tab(3, {
  isDefault: 1,
  children: [tab(31, { scope: 'SPOT' }), tab(32, { scope: 'SPOT', isDefault: 1 })],
});
const tabs = [own, stocks, crypto];
const nowhere = { tab: undefined, below: {} };

test('begins where the exchange says, and comes back to what was chosen below a tab', () => {
  expect(tabShown(tabs, undefined)).toBe(crypto);
  // The default child 32 is shown until another is remembered. 31 counts although tab 1 is the one
  // shown, and 99 fits no child, so 32 is shown again.
  expect(childShown(crypto, nowhere).id).toBe(32);
  expect(childShown(crypto, { tab: 1, below: { 3: 31 } }).id).toBe(31);
  expect(childShown(crypto, { tab: 1, below: { 3: 99 } }).id).toBe(32);
  expect(childShown(stocks, nowhere)).toBe(stocks);
});

// For `futures`, both 12 and the stocks have the scope, and 12 wins because its tab comes first.
// With `crypto` alone nothing fits, so the places stay as they were.
test.each([
  ['favourites', tabs, { tab: 1, below: { 1: 11 } }],
  ['spot', tabs, { tab: 3, below: { 3: 31 } }],
  // There is no ordinary list of contracts.
  ['futures', tabs, { tab: 1, below: { 1: 12 } }],
  ['futures', [crypto], nowhere],
] as const)('%s are found', (wanted, among, places) => {
  expect(placesOf(wanted, among, nowhere)).toEqual(places);
});
