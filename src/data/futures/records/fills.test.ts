import { expect, test } from 'vitest';
import { readFill } from './fills';

test('distinguishes identical fills by their place in the list', () => {
  const sent = { price: '60000', volume: 5, ctime: 1, side: 'BUY', open: 'OPEN' };
  expect(new Set([7, 8].map((place) => readFill(sent, place).id)).size).toBe(2);
  expect(readFill({ ...sent, id: '1234567890123456789' }, 7).id).toBe('1234567890123456789');
  expect(readFill({ price: '60000' }, 7)).toMatchObject({ side: null, open: null, fee: '0' });
});
