/*
 * Checks a merge in which ETH was removed in the draft, while SOL was deleted and ADA added
 * elsewhere.
 */
import { expect, test } from 'vitest';
import { mergeWithSaved } from './FavouritesDraft';

test('keeps the order of a draft, and applies changes that were made elsewhere since', () => {
  const draft = { original: ['BTC', 'ETH', 'SOL', 'XRP'], symbols: ['XRP', 'BTC', 'SOL'] };
  expect(mergeWithSaved(draft, ['BTC', 'ETH', 'XRP', 'ADA'])).toEqual(['XRP', 'BTC', 'ADA']);
});
