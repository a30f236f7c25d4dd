import { afterAll, expect, test } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { startTestExchange } from '../../../sandbox/testing';
import { refreshAdvert, storedAdvert } from './launchAdvert';

const server = await startTestExchange();
afterAll(() => server.close());

test('stores the current advertisement for the next start, despite fields of unexpected types, and removes it once there is none', async () => {
  await connectTo(server);
  const path = '/operations/api/app_config/ad_page/info';
  const setResponse = (data: unknown) =>
    server.request('sandbox/scenario', { name: 'default', responses: [{ path, code: '0', data }] });

  const oddFields = { id: '1234567890123456789', ctime: 'now', del: null, jump: '1' };
  await setResponse({ ...oddFields, status: 1, image: 'a.png', jumpLink: '/futures' });
  await refreshAdvert();
  expect(storedAdvert()).toMatchObject({ image: 'a.png', jump: 1, jumpLink: '/futures' });
  await setResponse(null);
  await refreshAdvert();
  expect(storedAdvert()).toBeNull();
});
