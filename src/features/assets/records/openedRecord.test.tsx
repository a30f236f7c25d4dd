import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { serverNowMs } from '@/net/http';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const PATH = '/spot/api/user/assets/spot/getRecordList';
const CANCEL = '/spot/api/finance/cancel_withdraw';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let changeTimestamp: number;

/** The records tell of one withdrawal, in this state. */
function tell(state: number, stateDesc: string) {
  const shared = { id: 7, coinSymbol: 'ETH', recordType: 'WITHDRAW', changeAmount: '-2' };
  const data = { records: [{ ...shared, changeTimestamp, state, stateDesc }], total: 1 };
  const answers = [
    { path: PATH, code: '0', data, times: 99 },
    { path: CANCEL, code: '0' },
  ];
  return exchange.begin('default', { answers });
}

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  changeTimestamp = serverNowMs();
  await signInTo(exchange);
  await tell(0, '待审核');
});

async function open() {
  const app = await openApp('/assetsSpotDetails?symbol=ETH');
  await app.getByText('待审核').click();
  const cancel = app.getByRole('button', { name: '撤销', exact: true });
  await expect.element(cancel).toBeVisible();
  return { app, cancel };
}

test('an opened withdrawal follows, and can’t be taken back once it leaves', async () => {
  const { app, cancel } = await open();
  await tell(3, '支付中');
  await expect.element(app.getByText('支付中')).toBeVisible();
  await expect.element(cancel).not.toBeInTheDocument();
});

test('what was asked for before it was taken back changes nothing afterwards', async () => {
  const { app, cancel } = await open();
  const letCome = holdAnswer(PATH);
  const asked = () => vi.mocked(fetch).mock.calls.some(([address]) => `${address}`.includes(PATH));
  await expect.poll(asked, { timeout: 5000 }).toBe(true);
  await cancel.click();
  await app.getByRole('button', { name: '确认撤销' }).click();
  const canceled = app.getByRole('main').getByText('已撤销');
  await expect.element(canceled).toBeVisible();
  letCome();
  await new Promise((resolve) => setTimeout(resolve, 500));
  await expect.element(canceled).toBeVisible();
});
