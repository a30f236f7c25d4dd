import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestExchange, type TestExchange } from '../../testing';

const DEMO_ACCOUNT = '10000001';
const SECOND_ACCOUNT = '10000002';

let server: TestExchange;
beforeAll(async () => {
  server = await startTestExchange();
});
afterAll(() => server.close());

test("ends an account's sessions only on the device that requests it", async () => {
  const token = server.signIn(DEMO_ACCOUNT);
  const isSignedIn = () => server.exchange().accounts.findByToken(token) !== null;
  const own = { 'raduvaza-token': token, 'persistent-uuid': 'own phone' };
  await server.request('spot/api/common/user_info', {}, DEMO_ACCOUNT, own);

  const unbind = (device: object) =>
    server.request(
      'spot/api/account-switch/device/unbind',
      { uid: Number(DEMO_ACCOUNT) },
      SECOND_ACCOUNT,
      device,
    );
  await unbind({ 'persistent-uuid': 'another phone' });
  await unbind({});
  expect(isSignedIn()).toBe(true);
  await unbind({ 'persistent-uuid': 'own phone' });
  expect(isSignedIn()).toBe(false);
});
