import { afterAll, expect, test } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { startTestExchange } from '../../../sandbox/testing';
import { basicLevelOf, fetchIdentityRecords } from './identityRecords';

const server = await startTestExchange();
afterAll(() => server.close());

test.each([
  ['levels keep their places beside one that cannot be read', ['?', { status: 1 }], 1],
  ['what is no list of levels is none', '', undefined],
])('%s', async (_, data, status) => {
  await connectTo(server);
  const answers = [{ path: '/spot/api/sumsub/getAuthRecord', code: '0', data }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  expect(basicLevelOf(await fetchIdentityRecords())?.status).toBe(status);
});
