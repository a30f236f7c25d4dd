import { expect, test } from 'vitest';
import { readFill } from './fills';

test('distinguishes identical fills by their place in the list', () => {
  const received = { price: '60000', volume: 5, ctime: 1, side: 'BUY', open: 'OPEN' };
  expect(new Set([7, 8].map((index) => readFill(received, index).id)).size).toBe(2);
  expect(readFill({ ...received, id: '1234567890123456789' }, 7).id).toBe('1234567890123456789');
  expect(readFill({ price: '60000' }, 7)).toMatchObject({ side: null, open: null, fee: '0' });
});
