/*
 * Checks how the selected tab and child are found, from stored IDs and from the name of a list.
 * The three tabs below differ in type, scope and default, which are what the lookup depends on.
 */
import { expect, test } from 'vitest';
import { findSelectedTab, type MarketTab } from '@/data/markets/tabs';
import { selectedChildOf, tabsForList } from './selectedTabs';

/**
 * Creates a complete tab from the few fields that a case needs. Later fields win, so `fields`
 * overrides the blanks.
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

/**
 * The type is set on the parent alone, so finding `favourites` at child 11 also shows that a
 * child's list takes its type from there.
 */
const favourites = tab(1, {
  dataType: 'WATCHLIST',
  children: [tab(11, { scope: 'SPOT' }), tab(12, { scope: 'FUTURES' })],
});
const stocks = tab(2, { fixedType: 'TRADFI', scope: 'FUTURES' });
const crypto = tab(3, {
  isDefault: 1,
  children: [tab(31, { scope: 'SPOT' }), tab(32, { scope: 'SPOT', isDefault: 1 })],
});
const tabs = [favourites, stocks, crypto];
const nothingSelected = { tabId: undefined, childIds: {} };

test("starts with the exchange's default tab, and remembers the chosen child of each tab", () => {
  expect(findSelectedTab(tabs, undefined)).toBe(crypto);
  // Nothing is stored for tab 3, so its default child 32 is used. A stored 31 replaces it, even
  // while tab 1 is displayed, but a stored 99 matches no child and leads back to 32.
  expect(selectedChildOf(crypto, nothingSelected).id).toBe(32);
  expect(selectedChildOf(crypto, { tabId: 1, childIds: { 3: 31 } }).id).toBe(31);
  expect(selectedChildOf(crypto, { tabId: 1, childIds: { 3: 99 } }).id).toBe(32);
  expect(selectedChildOf(stocks, nothingSelected)).toBe(stocks);
});

// `favourites` takes the first child that fits, 11. `spot` passes over 11, although it comes first
// and has the scope, because it belongs to a watchlist; the first ordinary match is 31.
test.each([
  ['favourites', tabs, { tabId: 1, childIds: { 1: 11 } }],
  ['spot', tabs, { tabId: 3, childIds: { 3: 31 } }],
  // No regular list contains futures, so the favourites are used.
  ['futures', tabs, { tabId: 1, childIds: { 1: 12 } }],
  ['futures', [crypto], nothingSelected],
] as const)('finds the tab for %s, if there is one', (list, available, expected) => {
  expect(tabsForList(list, available, nothingSelected)).toEqual(expected);
});
