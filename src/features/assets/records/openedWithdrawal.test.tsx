import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { serverNowMs } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const RECORDS_PATH = '/spot/api/user/assets/spot/getRecordList';
const CANCEL_PATH = '/spot/api/finance/cancel_withdraw';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let changeTimestamp: number;

/** Makes the exchange return one withdrawal in this state. */
function respondWithWithdrawal(state: number, stateDesc: string) {
  const shared = { id: 7, coinSymbol: 'ETH', recordType: 'WITHDRAW', changeAmount: '-2' };
  const data = { records: [{ ...shared, changeTimestamp, state, stateDesc }], total: 1 };
  const responses = [
    { path: RECORDS_PATH, code: '0', data, times: 99 },
    { path: CANCEL_PATH, code: '0' },
  ];
  return exchange.beginScenario('default', { responses });
}

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  changeTimestamp = serverNowMs();
  await signInTo(exchange);
  await respondWithWithdrawal(0, '待审核');
});

async function open() {
  const app = await openApp('/assetsSpotDetails?symbol=ETH');
  await app.getByText('待审核').click();
  const cancel = app.getByRole('button', { name: '撤销', exact: true });
  await expect.element(cancel).toBeVisible();
  return { app, cancel };
}

test('updates an opened withdrawal, and removes the cancel button once it is being paid', async () => {
  const { app, cancel } = await open();
  await respondWithWithdrawal(3, '支付中');
  await expect.element(app.getByText('支付中')).toBeVisible();
  await expect.element(cancel).not.toBeInTheDocument();
});

test('ignores a response that was requested before the withdrawal was cancelled', async () => {
  const { app, cancel } = await open();
  const release = holdResponse(RECORDS_PATH);
  const isRequested = () =>
    vi.mocked(fetch).mock.calls.some(([url]) => `${url}`.includes(RECORDS_PATH));
  await expect.poll(isRequested, { timeout: 5000 }).toBe(true);
  await cancel.click();
  await app.getByRole('button', { name: '确认撤销' }).click();
  const canceled = app.getByRole('main').getByText('已撤销');
  await expect.element(canceled).toBeVisible();
  release();
  await new Promise((resolve) => setTimeout(resolve, 500));
  await expect.element(canceled).toBeVisible();
});
