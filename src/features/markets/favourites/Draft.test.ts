/*
 * ETH stays out since `from` has it, SOL was deleted elsewhere, and ADA is new.
 */
import { expect, test } from 'vitest';
import { mergeWithSaved } from './Draft';

test('keeps the order of a draft, and applies changes that were made elsewhere since', () => {
  const draft = { from: ['BTC', 'ETH', 'SOL', 'XRP'], symbols: ['XRP', 'BTC', 'SOL'] };
  expect(mergeWithSaved(draft, ['BTC', 'ETH', 'XRP', 'ADA'])).toEqual(['XRP', 'BTC', 'ADA']);
});
