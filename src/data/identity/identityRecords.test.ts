import { afterAll, expect, test } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { startTestExchange } from '../../../sandbox/testing';
import { basicLevelOf, fetchIdentityRecords } from './identityRecords';

const server = await startTestExchange();
afterAll(() => server.close());

test.each([
  ['keeps the second one in its place if the first is invalid', ['?', { status: 1 }], 1],
  ['returns none if the response is not a list', '', undefined],
])('reads the levels of the identity verification: %s', async (_, data, status) => {
  await connectTo(server);
  const responses = [{ path: '/spot/api/sumsub/getAuthRecord', code: '0', data }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  expect(basicLevelOf(await fetchIdentityRecords())?.status).toBe(status);
});
