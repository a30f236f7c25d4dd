import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { openQuickTransfer } from '@/views/transfers';

const BONUS = '/futures/api/api/bonus/get_active_bonus';
const TRANSFER = '/spot/api/contract/co_transfer';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

/** Opens the transfer page with these accounts, and types the amount. */
async function open(from: string, to: string, amount: string) {
  const app = await openApp(`/dwTransferScreen?fromAccount=${from}&toAccount=${to}&coin=USDT`);
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  await app.getByRole('textbox', { name: '数量' }).fill(amount);
  return {
    app,
    button,
    expectText: (text: string | RegExp) => expect.element(app.getByText(text)),
  };
}

const CLOSED_FUTURES = {
  path: '/futures/api/user/get_user_config',
  times: 20,
  code: '0',
  data: { openContract: 0 },
};

test('warns before a transfer that cancels trial funds, and prevents it while they are in use', async () => {
  await exchange.beginScenario('trial funds', { amount: '50', frozen: '20' });
  const { app, button, expectText } = await open('future', 'spot', '100');
  await button('确认').click();
  await expectText('已有赠金使用中').toBeVisible();
  await button('我知道了').click();

  await exchange.beginScenario('trial funds', { amount: '50' });
  await button('确认').click();
  await expectText('剩余 50.00USDT 将被回收，是否继续划转？').toBeVisible();
  await button('取消').click();
  await expectText('3,000 USDT').toBeVisible();

  await button('确认').click();
  await button('继续划转').click();
  await expectText('剩余50.00USDT已回收').toBeVisible();
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click();
  await expectText('2,900 USDT').toBeVisible();
});

test('names the transfer that has cancelled trial funds if the user has left the page', async () => {
  await exchange.beginScenario('trial funds', { amount: '50' });
  const { app, button, expectText } = await open('future', 'spot', '100');
  const release = holdResponse(TRANSFER);
  await button('确认').click();
  await button('继续划转').click();
  await expectText('正在确认：划转 100 USDT').toBeVisible();
  history.back();
  await expect.element(app.getByRole('textbox', { name: '数量' })).not.toBeInTheDocument();
  release();
  await expectText('划转 100 USDT（合约至现货）：剩余50.00USDT已回收').toBeVisible();
});

test("asks for confirmation if the trial funds can't be loaded, but not if the exchange refuses the request, as there are none then", async () => {
  const badGateway = { path: BONUS, status: 502, times: 20 };
  await exchange.beginScenario('default', { responses: [badGateway] });
  const { button, expectText } = await open('future', 'spot', '100');
  await button('确认').click();
  await expectText(/^赠金失效可能会加大/).toBeVisible();
  await button('取消').click();
  await exchange.beginScenario('default', { responses: [{ path: BONUS, code: '5', times: 20 }] });
  await button('确认').click();
  await expectText('2,900 USDT').toBeVisible();
});

test('asks for confirmation if loading the trial funds takes too long, without blocking the page', async () => {
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((input, init) =>
    String(input).includes(BONUS) ? new Promise(() => {}) : fetch(input, init),
  );
  const { button, expectText } = await open('future', 'spot', '100');
  await expectText('3,000 USDT').toBeVisible();
  await button('确认').click();
  await expectText(/^赠金失效可能会加大/).toBeVisible();
  await button('继续划转').click();
  await expectText('2,900 USDT').toBeVisible();
});

test('does not ask for confirmation on a slow connection if the page already knows that there are no trial funds', async () => {
  const { button, expectText } = await open('future', 'spot', '100');
  await expectText('3,000 USDT').toBeVisible();
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((input, init) =>
    String(input).includes(BONUS) ? new Promise(() => {}) : fetch(input, init),
  );
  await button('确认').click();
  await expectText('2,900 USDT').toBeVisible();
});

test('makes one transfer for several quick taps, and finds it if the response is missing', async () => {
  const { button, expectText } = await open('spot', 'future', '100.5');
  await exchange.beginScenario('lost answers', { path: TRANSFER });
  const confirm = button('确认').element() as HTMLButtonElement;
  for (let tap = 0; tap < 3; tap++) confirm.click();
  await expectText('划转成功').toBeVisible();
  await expectText('12,400 USDT').toBeVisible();
});

/** Balance after a price change with open positions. */
const LOWER_BALANCE = {
  path: '/futures/api/position/get_assets_list',
  code: '0',
  data: { accountList: [{ symbol: 'USDT', principal: '2950.25' }] },
};

test('limits a transfer of the whole futures balance to what is available when it is sent', async () => {
  const { app, button, expectText } = await open('future', 'spot', '1');
  await button('全部').click();
  await expectText('3,000 USDT').toBeVisible();
  await exchange.beginScenario('default', { responses: [LOWER_BALANCE] });
  const release = holdResponse('"amount":2950.25');
  await button('确认').click();
  await expectText('正在确认：划转 2,950.25 USDT').toBeVisible();
  // The balance no longer contains the sent amount, but the form still shows the amount from the
  // moment of the tap.
  await expectText('49.75 USDT').toBeVisible();
  await expect.element(app.getByRole('textbox', { name: '数量' })).toHaveValue('3000');
  release();
  await expectText('划转 2,950.25 USDT（合约至现货）：划转成功').toBeVisible();
});

test('updates the maximum of a quick transfer when the balance changes', async () => {
  const app = await openApp('/dwTransferScreen');
  void openQuickTransfer({ coin: 'USDT', transferable: '3000', spotAvailable: '0' });
  const sheet = app.getByRole('dialog');
  await sheet.getByRole('button', { name: '最大' }).click();
  await expect.element(sheet.getByRole('textbox')).toHaveValue('3000');
  await exchange.beginScenario('default', { responses: [{ ...LOWER_BALANCE, times: 99 }] });
  await expect.element(sheet.getByRole('textbox')).toHaveValue('2950.25');
});

test('finds a transfer with a missing response in the records of either account', async () => {
  await exchange.beginScenario('earn');
  await post(TRANSFER, {
    body: { transferType: 'wallet_to_earn', coinSymbol: 'USDT', amount: 50 },
    read: anything,
  });
  const { button, expectText } = await open('earn', 'future', '20');
  await exchange.beginScenario('lost answers', { path: TRANSFER });
  await button('确认').click();
  await expectText('划转成功').toBeVisible();
});

test.each([
  ['earn', '/api/earn/', /^603\.\d+$/],
  ['spot', '/finance/v4/account_balance', /^12100\.5$/],
])(
  'does not offer the sent amount again while the new balance of the %s account is loading',
  async (from, path, remaining) => {
    await exchange.beginScenario('earn');
    const { app, button, expectText } = await open(
      from,
      from === 'earn' ? 'spot' : 'future',
      '400',
    );
    const release = holdResponse(path);
    await button('确认').click();
    await expectText('划转成功').toBeVisible();
    await button('全部').click();
    const page = app.getByLabelText('划转', { exact: true });
    await expect.element(page.getByText('--')).toBeVisible();
    await expect.element(button('确认')).toBeDisabled();
    release();
    await expect
      .poll(() => (app.getByRole('textbox', { name: '数量' }).element() as HTMLInputElement).value)
      .toMatch(remaining);
  },
);

test('keeps the balance of accounts that were not part of the transfer', async () => {
  await exchange.beginScenario('earn');
  const { app, button, expectText } = await open('spot', 'future', '400');
  holdResponse('/api/earn/');
  await button('确认').click();
  await expectText('划转成功').toBeVisible();
  await app.getByRole('button', { name: /^至/ }).click();
  await expectText(/^1,003\.\d+ USDT$/).toBeVisible();
});

test('sends a transfer of another coin while a response is late, and names each in its message', async () => {
  const { app, button, expectText } = await open('spot', 'future', '100');
  const release = holdResponse('"amount":100');
  await button('确认').click();
  await expectText('正在确认：划转 100 USDT').toBeVisible();
  const amount = app.getByRole('textbox', { name: '数量' });
  await expect.element(amount).toHaveValue('100');
  history.back();
  await expect.element(amount).not.toBeInTheDocument();
  void push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'futures', coin: 'USDC' });
  await amount.fill('5');
  await button('确认').click();
  await expectText('划转成功').toBeVisible();
  await expect.element(amount).toHaveValue('');
  await amount.fill('7');
  release();
  await expectText('划转 100 USDT（现货至合约）：划转成功').toBeVisible();
  await expect.element(amount).toHaveValue('7');
});

test('explains that a transfer was refused because it would liquidate a position', async () => {
  const msg = 'This would cause liquidation';
  await exchange.beginScenario('default', { responses: [{ path: TRANSFER, code: '7', msg }] });
  const { button, expectText } = await open('spot', 'future', '1');
  await button('确认').click();
  await expectText('转出将触发强制平仓，请先处理仓位').toBeVisible();
});

test("allows no transfer to an account that doesn't support the coin, even while its coins are unknown", async () => {
  const path = '/futures/api/position/get_assets_list';
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 20 }] });
  const app = await openApp('/dwTransferScreen?fromAccount=spot&toAccount=future&coin=BTC');
  await app.getByRole('textbox', { name: '数量' }).fill('0.01');
  const confirm = app.getByRole('button', { name: '确认', exact: true });
  await expect.element(confirm).toBeDisabled();
  await exchange.beginScenario('default');
  await expect.element(app.getByText('BTC 不支持在这两个账户间划转')).toBeVisible();
});

test("keeps what was entered on a slow connection, and shows that the transfer isn't possible", async () => {
  await exchange.beginScenario('slow network', { milliseconds: 700 });
  const app = await openApp('/dwTransferScreen?fromAccount=spot&toAccount=future&coin=DOGE');
  const amount = app.getByRole('textbox', { name: '数量' });
  await amount.fill('100');
  await expect.element(app.getByText('DOGE 不支持在这两个账户间划转')).toBeVisible();
  await expect.element(amount).toHaveValue('100');
  await expect.element(app.getByRole('button', { name: '确认', exact: true })).toBeDisabled();
});

test('keeps the accounts and shows that one is closed, if this is known only after an amount was typed', async () => {
  await exchange.beginScenario('new user');
  await signInTo(exchange, 'new@tembix.test');
  await exchange.beginScenario('earn', { responses: [CLOSED_FUTURES] });
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    if (String(input).includes(CLOSED_FUTURES.path))
      await new Promise((resolve) => setTimeout(resolve, 2500));
    return fetch(input, init);
  });
  const { app, expectText, button } = await open('spot', 'future', '1');
  await expectText('合约账户尚未开通').toBeVisible();
  await expect.element(app.getByRole('button', { name: /^至.*合约账户/ })).toBeVisible();
  await expect.element(button('确认')).toBeDisabled();
});

test('opens without accounts in the link, and keeps the chosen ones when a request fails', async () => {
  await exchange.beginScenario('earn');
  const app = await openApp('/dwTransferScreen');
  await expect.element(app.getByText('12,500.5 USDT')).toBeVisible();
  await app.getByRole('button', { name: /^至/ }).click();
  await app
    .getByRole('dialog')
    .getByRole('button', { name: /^理财-活期理财账户/ })
    .click();
  await app.getByRole('textbox', { name: '数量' }).fill('1');
  await exchange.beginScenario('default', { responses: [{ path: BONUS, status: 502, times: 20 }] });
  await app.getByRole('button', { name: '确认', exact: true }).click();
  await expect.element(app.getByText('12,499.5 USDT')).toBeVisible();
  await expect.element(app.getByRole('button', { name: /^至.*理财账户/ })).toBeVisible();
});

test.each([
  ['not open', { code: '0', data: { openContract: 0 } }, '理财账户'],
  ['unknown', { status: 502 }, '合约账户'],
])(
  'suggests earn instead of futures only if the futures account is known not to be open: %s',
  async (_, response, target) => {
    await exchange.beginScenario('new user');
    await signInTo(exchange, 'new@tembix.test');
    const responses = [{ path: '/futures/api/user/get_user_config', times: 20, ...response }];
    await exchange.beginScenario('earn', { responses });
    const { expectText } = await open('spot', 'future', '1');
    await expectText(target).toBeVisible();
  },
);

test('offers other accounts to a user who has only a spot account', async () => {
  await exchange.beginScenario('new user');
  await signInTo(exchange, 'new@tembix.test');
  await exchange.beginScenario('default', { responses: [CLOSED_FUTURES] });
  const app = await openApp('/dwTransferScreen');
  await expect.element(app.getByText('无法使用划转')).toBeVisible();
  await app.getByRole('button', { name: '暂不开通' }).click();
  await expect.element(app.getByRole('heading', { name: '划转' })).not.toBeInTheDocument();
});

test("offers only a futures account if earn isn't available", async () => {
  await exchange.beginScenario('new user');
  await signInTo(exchange, 'new@tembix.test');
  await exchange.beginScenario('earn', { offered: false, responses: [CLOSED_FUTURES] });
  const app = await openApp('/dwTransferScreen');
  await expect.element(app.getByText('合约账户尚未开通')).toBeVisible();
  await expect.element(app.getByRole('button', { name: '开通合约' })).toBeVisible();
  expect(app.getByRole('dialog').query()).toBeNull();
});
