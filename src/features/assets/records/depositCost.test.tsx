/*
 * Tests in the running app when the spot details page offers to correct the cost of a deposit, and
 * what it then sends. Each test opens its own exchange, signs in and sets the response for the
 * record list before it opens the page. Requests are observed through a spy on `fetch`, which
 * still lets them through.
 */
import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { serverNowMs } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

/**
 * Has more digits than a JavaScript number can hold, so the test fails if the amount is converted
 * to a number on its way.
 */
const AMOUNT = '0.123456789012345678';

/**
 * The id also sets the time: a deposit with id 3 is three seconds old, so higher ids are older.
 */
const deposit = (id: number, changeAmount: string) => ({
  id,
  changeAmount,
  coinSymbol: 'ETH',
  recordType: 'DEPOSIT',
  state: 1,
  changeTimestamp: serverNowMs() - id * 1000,
});

test('offers to correct the cost only of a deposit with a unique amount, and sends this exact amount', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  // "1.50" and "1.5" are the same amount, so neither of these two deposits is unique and only the
  // first one gets the button.
  const records = [deposit(1, AMOUNT), deposit(2, '1.50'), deposit(3, '1.5')];
  const path = '/spot/api/user/assets/spot/getRecordList';
  const data = { records, total: 3 };
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data, times: 99 }] });
  const app = await openApp('/assetsSpotDetails?symbol=ETH');
  const correctButton = app.getByRole('button', { name: '修改成本价' });
  await expect.element(correctButton).toBeVisible();
  expect(correctButton.elements()).toHaveLength(1);

  await correctButton.click();
  await app.getByRole('textbox', { name: /^成本价/ }).fill('2000');
  // Installed just before the confirmation, so that earlier requests of the page aren't collected.
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click();
  // A function, so that each poll reads the calls made up to then.
  const bodies = () => fetchSpy.mock.calls.map(([, options]) => String(options?.body));
  await expect.poll(bodies).toContainEqual(expect.stringContaining(`"volume":"${AMOUNT}"`));
});

test('loads all deposits only if one of them is displayed', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const path = '/spot/api/user/assets/spot/getRecordList';
  const respondWith = (record: object) => {
    const data = { records: [record], total: 1 };
    return exchange.beginScenario('default', { responses: [{ path, code: '0', data, times: 99 }] });
  };
  // Must be installed before the app opens, or the first requests would be missed.
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  // The page size of 100 tells the request for all deposits from the others.
  const fullListRequests = () =>
    fetchSpy.mock.calls.filter(([, options]) => String(options?.body).includes('"pageSize":100'));
  await respondWith({ ...deposit(1, '1.5'), recordType: 'WITHDRAW' });
  const app = await openApp('/assetsSpotDetails?symbol=ETH');
  await expect.element(app.getByText(/1\.5/).first()).toBeVisible();
  // Checked only once the withdrawal is visible. Before that, a count of zero would prove nothing.
  expect(fullListRequests()).toHaveLength(0);
  // The page stays open: the deposit has to arrive through an update of the displayed list.
  await respondWith(deposit(1, '1.5'));
  await expect.poll(() => fullListRequests().length, { timeout: 5000 }).toBe(1);
});

test('offers to correct the cost as soon as a deposit is completed', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const path = '/spot/api/user/assets/spot/getRecordList';
  const respondWith = (...records: object[]) => {
    const response = { path, code: '0', data: { records, total: records.length }, times: 99 };
    return exchange.beginScenario('default', { responses: [response] });
  };
  // State 0 stands for a deposit that isn't completed yet.
  const pendingDeposit = { ...deposit(2, '1.5'), state: 0 };
  await respondWith(pendingDeposit, deposit(1, AMOUNT));
  const app = await openApp('/assetsSpotDetails?symbol=ETH');
  const correctButton = app.getByRole('button', { name: '修改成本价' });
  await expect.element(correctButton).toBeVisible();
  expect(correctButton.elements()).toHaveLength(1);
  await respondWith({ ...pendingDeposit, state: 1 }, deposit(1, AMOUNT));
  // Only the state has changed. The amounts differ from each other, so both deposits now have the
  // button.
  await expect.poll(() => correctButton.elements()).toHaveLength(2);
});
