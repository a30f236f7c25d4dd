/*
 * Runs the look-up for a paid card against a test exchange whose card list is replaced by a
 * prepared one. The server is started once, and has to be connected before the sign-in.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { anyTime } from '@/data/sending/testing/anyTime';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { cardApplicationLookUp } from './application.lookUp';

let server: TestExchange;
beforeAll(async () => {
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

test('finds the new card even if its record has no card type, and ignores cards of other types', async () => {
  // The IDs count from 1. Cards 1 and 2 are in `others`, and card 4 has another type. Card 3 has
  // no type and card 5 has type 0, which counts as none, so both are found.
  const cardTypeIds = [101, undefined, undefined, 102, 0];
  const records = cardTypeIds.map((cardTypeId, index) => ({ id: index + 1, cardTypeId }));
  const path = '/funding/api/rededi/v2/user/cardList';
  const responses = [{ path, code: '0', data: { records } }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  const found = await cardApplicationLookUp({ cardTypeId: '101', others: ['1', '2'] }).find?.(
    anyTime,
  );
  expect(found).toEqual(['3', '5']);
});
