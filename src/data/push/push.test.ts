import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { startApp } from '@/session/testing/startApp';
import { pushClientOf } from '../../../sandbox/features/session';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';

const DEMO = '10000001';
const SECOND = '10000002';
const SERVICE = 'com.raduvaza.push_service';

let exchange: TestExchange;
let shell: FakeShell;

beforeAll(async () => {
  exchange = await startTestExchange();
});
beforeEach(() => {
  exchange.reset();
  shell = installFakeShell(
    {
      ShellChannels: { invoke: () => ({ value: 'device-1' }), answer: () => {} },
      Device: { getInfo: () => ({}), getId: () => ({ identifier: 'phone-1' }) },
    },
    { sendsRequests: true },
  );
});
afterAll(() => exchange.close());

async function start() {
  const app = await startApp(exchange);
  const { unseenLeaderApproval, startPush } = await import('.');
  await startPush();
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  return {
    ...app,
    unseenLeaderApproval,
    signIn: (uid: string) => app.signIn(uid),
    saves: () => fetchSpy.mock.calls.filter(([url]) => String(url).endsWith('/saveCid')),
    wasLost: () => fetchSpy.mock.settledResults.some(({ type }) => type === 'rejected'),
  };
}

const push = (name: string, data: object) =>
  shell.emit('ShellChannels', SERVICE, {
    id: name,
    method: 'onEvent',
    args: { event_name: name, event_data: JSON.stringify(data) },
  });
const clientOf = (uid: string) => {
  const account = exchange.exchange().accounts.find(uid);
  return account && pushClientOf(exchange.exchange(), account).id;
};

test('registers the device for the account, whichever of the two is known first', async () => {
  const app = await start();
  push('networkDidLogin', {});
  await app.signIn(DEMO);
  await expect.poll(() => clientOf(DEMO)).toBe('device-1');
  push('networkDidLogin', {});
  await app.signIn(SECOND);
  await expect.poll(() => clientOf(SECOND)).toBe('device-1');
  await app.signIn(DEMO);
  await expect.poll(() => app.saves().length).toBe(3);
});

test('retries once after a lost connection', async () => {
  const app = await start();
  await app.signIn(DEMO);
  exchange.exchange().conditions.online = false;
  vi.useFakeTimers({ shouldAdvanceTime: true });
  push('networkDidLogin', {});
  await vi.waitFor(() => expect(app.wasLost()).toBe(true));
  exchange.exchange().conditions.online = true;
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(500);
    expect(clientOf(DEMO)).toBe('device-1');
  });
  vi.useRealTimers();
  expect(app.saves().length).toBe(2);
});

test('opens the page that a tapped notification is about', async () => {
  const app = await start();
  await app.signIn(DEMO);
  push('onNotificationClicked', { sign: 'Breakout', deeplink: '' });
  push('onNotificationClicked', { sign: 'other', deeplink: 'tembix://kyc' });
  push('onNotificationClicked', { sign: 'wallettransfer', extras: { symbol: 'USDT' } });
  await expect.poll(app.currentLocation).toBe('/dwDepositRecordDetailScreen');
  push('onNotificationClicked', { sign: 'FLUCTUATION', deeplink: 'tembix://main/spot' });
  await expect.poll(app.currentLocation).toMatch(/^\/main/);
});

test('stores a review result for its applicant, and ignores an incomplete one', async () => {
  const app = await start();
  const result = { sign: 'leaderApplyReviewResult', title: 'Approved', originUid: DEMO };
  push('onNotificationArrived', result);
  push('onNotificationArrived', { ...result, body: '<p>Welcome</p>' });
  const approval = { title: 'Approved', uid: DEMO, body: '<p>Welcome</p>' };
  await expect.poll(() => app.unseenLeaderApproval.get()).toEqual(approval);
  expect(app.readStored('key_pending_copy_trading_approve_popup')).toBe(JSON.stringify(approval));
});
