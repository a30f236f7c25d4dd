import { expect, test } from 'vitest';
import { newest } from './Draft';

test('a draft keeps its order, and what has changed elsewhere since it was made', () => {
  const draft = { from: ['BTC', 'ETH', 'SOL', 'XRP'], symbols: ['XRP', 'BTC', 'SOL'] };
  expect(newest(draft, ['BTC', 'ETH', 'XRP', 'ADA'])).toEqual(['XRP', 'BTC', 'ADA']);
});
