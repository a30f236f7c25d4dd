/*
 * Browser tests that open a lead trader's page in the whole app against a test exchange. Each test
 * first sets up scenarios with canned responses, then opens the page, and checks what the user
 * sees. The exchange and the session are renewed before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { currentSession } from '@/session';
import { signInTo } from '@/session/testing/signInTo';

const LEADER = '20000001';

/**
 * Assigned in beforeEach, so it can be used inside tests but not while the file loads.
 */
let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  // Signing in needs the exchange, so this comes after openExchange().
  await signInTo(exchange);
});

/**
 * Contains an average loss but no average profit, which makes the average profit the missing
 * figure in the test below.
 */
const statistics = { path: '/follow/statistics/leader/data', code: '0', data: { avgLoss: '-3' } };

test('shows asterisks for figures that the lead trader hides, and dashes for those that are missing', async () => {
  await exchange.beginScenario('default', { responses: [{ ...statistics, times: 9 }] });
  const app = await openApp(`/futuresCopyTraderHomeScreen?uid=${LEADER}`);
  const label = app.getByText('平均盈利');
  await expect.element(label).toBeVisible();
  // Reads the whole dl on each poll, so label and value come joined, such as 平均盈利--.
  const average = () => label.element().closest('dl')?.textContent;
  await expect.poll(average).toBe('平均盈利--');
  // The page stays open while the scenario changes, so the dashes have to turn into asterisks
  // without opening it again.
  await exchange.beginScenario('secretive trader', { uid: LEADER });
  await exchange.beginScenario('default', { responses: [{ ...statistics, times: 9 }] });
  await expect.poll(average).toBe('平均盈利******');
});

test("opens a form with a reload button if it isn't known whether the user already copies the lead trader", async () => {
  await exchange.beginScenario('stopped trader');
  const errorResponse = { path: '/follow/follower/contract/current/list', code: '9', times: 99 };
  await exchange.beginScenario('default', { responses: [errorResponse] });
  const app = await openApp(`/futuresCopyTraderHomeScreen?uid=${LEADER}`);
  await app.getByRole('button', { name: '立即跟单' }).click();
  await expect.element(app.getByRole('button', { name: '重新加载' })).toBeVisible();
});

test('shows that a lead trader accepts no more followers before the form opens', async () => {
  await exchange.beginScenario('full trader', { uid: LEADER });
  const app = await openApp(`/futuresCopyTraderHomeScreen?uid=${LEADER}`);
  await app.getByRole('button', { name: '立即跟单' }).click();
  await expect.element(app.getByText('满员')).toBeVisible();
  // The path is still that of the profile, so the tap didn't lead to the form.
  expect(location.pathname).toBe('/futuresCopyTraderHomeScreen');
});

test("recognises the user's own profile even if the exchange sends it without a user ID", async () => {
  // Has no uid on purpose: the user can only be recognised by the ID in the address. The tab
  // checked below is one that LeaderPage adds for the user's own profile.
  const profile = { nickName: 'Nobody', status: 1, leaderApplyStatus: 1 };
  const response = { path: '/follow/leader/get-by-uid', code: '0', data: profile, times: 9 };
  await exchange.beginScenario('default', { responses: [response] });
  const app = await openApp(`/futuresCopyTraderHomeScreen?uid=${currentSession().uid}`);
  await expect.element(app.getByRole('tab', { name: '带单分润' })).toBeVisible();
});
