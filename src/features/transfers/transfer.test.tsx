import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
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

/** The road, and the amount typed. */
async function open(from: string, to: string, amount: string) {
  const app = await openApp(`/dwTransferScreen?fromAccount=${from}&toAccount=${to}&coin=USDT`);
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  await app.getByRole('textbox', { name: '数量' }).fill(amount);
  return {
    app,
    button,
    left: (text: string | RegExp) => expect.element(app.getByText(text)),
  };
}

const CLOSED_FUTURES = {
  path: '/futures/api/user/get_user_config',
  times: 20,
  code: '0',
  data: { openContract: 0 },
};

test('trial funds are named before they are lost, and hold what they pay for', async () => {
  await exchange.begin('trial funds', { amount: '50', frozen: '20' });
  const { app, button, left } = await open('future', 'spot', '100');
  await button('确认').click();
  await left('已有赠金使用中').toBeVisible();
  await button('我知道了').click();

  await exchange.begin('trial funds', { amount: '50' });
  await button('确认').click();
  await left('剩余 50.00USDT 将被回收，是否继续划转？').toBeVisible();
  await button('取消').click();
  await left('3,000 USDT').toBeVisible();

  await button('确认').click();
  await button('继续划转').click();
  await left('剩余50.00USDT已回收').toBeVisible();
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click();
  await left('2,900 USDT').toBeVisible();
});

test('who has gone on to another page hears there which transfer his trial funds have gone with', async () => {
  await exchange.begin('trial funds', { amount: '50' });
  const { app, button, left } = await open('future', 'spot', '100');
  const letCome = holdAnswer(TRANSFER);
  await button('确认').click();
  await button('继续划转').click();
  await left('正在确认：划转 100 USDT').toBeVisible();
  history.back();
  await expect.element(app.getByRole('textbox', { name: '数量' })).not.toBeInTheDocument();
  letCome();
  await left('划转 100 USDT（合约至现货）：剩余50.00USDT已回收').toBeVisible();
});

test('without an answer about a bonus the user is asked; a refusal says that there is none', async () => {
  const noAnswer = { path: BONUS, status: 502, times: 20 };
  await exchange.begin('default', { answers: [noAnswer] });
  const { button, left } = await open('future', 'spot', '100');
  await button('确认').click();
  await left(/^赠金失效可能会加大/).toBeVisible();
  await button('取消').click();
  await exchange.begin('default', { answers: [{ path: BONUS, code: '5', times: 20 }] });
  await button('确认').click();
  await left('2,900 USDT').toBeVisible();
});

test('what would take too long to find out is asked of the user, and holds nothing else up', async () => {
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((input, init) =>
    String(input).includes(BONUS) ? new Promise(() => {}) : fetch(input, init),
  );
  const { button, left } = await open('future', 'spot', '100');
  await left('3,000 USDT').toBeVisible();
  await button('确认').click();
  await left(/^赠金失效可能会加大/).toBeVisible();
  await button('继续划转').click();
  await left('2,900 USDT').toBeVisible();
});

test('on a slow line nobody is asked about a bonus that the form knows not to be there', async () => {
  const { button, left } = await open('future', 'spot', '100');
  await left('3,000 USDT').toBeVisible();
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((input, init) =>
    String(input).includes(BONUS) ? new Promise(() => {}) : fetch(input, init),
  );
  await button('确认').click();
  await left('2,900 USDT').toBeVisible();
});

test('hurried taps are one transfer, and a lost answer is looked up', async () => {
  const { button, left } = await open('spot', 'future', '100.5');
  await exchange.begin('lost answers', { path: TRANSFER });
  const confirm = button('确认').element() as HTMLButtonElement;
  for (let tap = 0; tap < 3; tap++) confirm.click();
  await left('划转成功').toBeVisible();
  await left('12,400 USDT').toBeVisible();
});

/** As after a move of the prices, with positions open. */
const LESS = {
  path: '/futures/api/position/get_assets_list',
  code: '0',
  data: { accountList: [{ symbol: 'USDT', principal: '2950.25' }] },
};

test('all of the futures account is no more than is there when it leaves', async () => {
  const { app, button, left } = await open('future', 'spot', '1');
  await button('全部').click();
  await left('3,000 USDT').toBeVisible();
  await exchange.begin('default', { answers: [LESS] });
  const letCome = holdAnswer('"amount":2950.25');
  await button('确认').click();
  await left('正在确认：划转 2,950.25 USDT').toBeVisible();
  // What has left is no longer there, but stands in the form.
  await left('49.75 USDT').toBeVisible();
  await expect.element(app.getByRole('textbox', { name: '数量' })).toHaveValue('3000');
  letCome();
  await left('划转 2,950.25 USDT（合约至现货）：划转成功').toBeVisible();
});

test('the most that a quick transfer can bring follows its figure', async () => {
  const app = await openApp('/dwTransferScreen');
  void openQuickTransfer({ coin: 'USDT', transferable: '3000', spotAvailable: '0' });
  const sheet = app.getByRole('dialog');
  await sheet.getByRole('button', { name: '最大' }).click();
  await expect.element(sheet.getByRole('textbox')).toHaveValue('3000');
  await exchange.begin('default', { answers: [{ ...LESS, times: 99 }] });
  await expect.element(sheet.getByRole('textbox')).toHaveValue('2950.25');
});

test('a lost transfer is found by whichever of its accounts tells of it', async () => {
  await exchange.begin('earn');
  await post(TRANSFER, {
    body: { transferType: 'wallet_to_earn', coinSymbol: 'USDT', amount: 50 },
    read: anything,
  });
  const { button, left } = await open('earn', 'future', '20');
  await exchange.begin('lost answers', { path: TRANSFER });
  await button('确认').click();
  await left('划转成功').toBeVisible();
});

test.each([
  ['earn', '/api/earn/', /^603\.\d+$/],
  ['spot', '/finance/v4/account_balance', /^12100\.5$/],
])('on a slow line nothing offers once more what has just left %s', async (from, path, rest) => {
  await exchange.begin('earn');
  const { app, button, left } = await open(from, from === 'earn' ? 'spot' : 'future', '400');
  const letCome = holdAnswer(path);
  await button('确认').click();
  await left('划转成功').toBeVisible();
  await button('全部').click();
  const page = app.getByLabelText('划转', { exact: true });
  await expect.element(page.getByText('--')).toBeVisible();
  await expect.element(button('确认')).toBeDisabled();
  letCome();
  await expect
    .poll(() => (app.getByRole('textbox', { name: '数量' }).element() as HTMLInputElement).value)
    .toMatch(rest);
});

test('on a slow line the sum of an account that has taken no part stays', async () => {
  await exchange.begin('earn');
  const { app, button, left } = await open('spot', 'future', '400');
  holdAnswer('/api/earn/');
  await button('确认').click();
  await left('划转成功').toBeVisible();
  await app.getByRole('button', { name: /^至/ }).click();
  await left(/^1,003\.\d+ USDT$/).toBeVisible();
});

test('while the answer for one coin is late another one goes, and each is told apart', async () => {
  const { app, button, left } = await open('spot', 'future', '100');
  const letCome = holdAnswer('"amount":100');
  await button('确认').click();
  await left('正在确认：划转 100 USDT').toBeVisible();
  const amount = app.getByRole('textbox', { name: '数量' });
  await expect.element(amount).toHaveValue('100');
  history.back();
  await expect.element(amount).not.toBeInTheDocument();
  void push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'futures', coin: 'USDC' });
  await amount.fill('5');
  await button('确认').click();
  await left('划转成功').toBeVisible();
  await expect.element(amount).toHaveValue('');
  await amount.fill('7');
  letCome();
  await left('划转 100 USDT（现货至合约）：划转成功').toBeVisible();
  await expect.element(amount).toHaveValue('7');
});

test('who is refused because of a position hears that', async () => {
  const msg = 'This would cause liquidation';
  await exchange.begin('default', { answers: [{ path: TRANSFER, code: '7', msg }] });
  const { button, left } = await open('spot', 'future', '1');
  await button('确认').click();
  await left('转出将触发强制平仓，请先处理仓位').toBeVisible();
});

test('nothing goes where it may not be held, also while the coins of an account are unknown', async () => {
  const path = '/futures/api/position/get_assets_list';
  await exchange.begin('default', { answers: [{ path, status: 502, times: 20 }] });
  const app = await openApp('/dwTransferScreen?fromAccount=spot&toAccount=future&coin=BTC');
  await app.getByRole('textbox', { name: '数量' }).fill('0.01');
  const confirm = app.getByRole('button', { name: '确认', exact: true });
  await expect.element(confirm).toBeDisabled();
  await exchange.begin('default');
  await expect.element(app.getByText('BTC 不支持在这两个账户间划转')).toBeVisible();
});

test('what was chosen on a slow line stays, and says that it can’t go there', async () => {
  await exchange.begin('slow network', { milliseconds: 700 });
  const app = await openApp('/dwTransferScreen?fromAccount=spot&toAccount=future&coin=DOGE');
  const amount = app.getByRole('textbox', { name: '数量' });
  await amount.fill('100');
  await expect.element(app.getByText('DOGE 不支持在这两个账户间划转')).toBeVisible();
  await expect.element(amount).toHaveValue('100');
  await expect.element(app.getByRole('button', { name: '确认', exact: true })).toBeDisabled();
});

test('an account that turns out to be closed after an amount was typed is named, and nothing goes elsewhere', async () => {
  await exchange.begin('new user');
  await signInTo(exchange, 'new@tembix.test');
  await exchange.begin('earn', { answers: [CLOSED_FUTURES] });
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    if (String(input).includes(CLOSED_FUTURES.path))
      await new Promise((go) => setTimeout(go, 2500));
    return fetch(input, init);
  });
  const { app, left, button } = await open('spot', 'future', '1');
  await left('合约账户尚未开通').toBeVisible();
  await expect.element(app.getByRole('button', { name: /^至.*合约账户/ })).toBeVisible();
  await expect.element(button('确认')).toBeDisabled();
});

test('a link needs no accounts, and what fails later leaves the chosen ones', async () => {
  await exchange.begin('earn');
  const app = await openApp('/dwTransferScreen');
  await expect.element(app.getByText('12,500.5 USDT')).toBeVisible();
  await app.getByRole('button', { name: /^至/ }).click();
  await app
    .getByRole('dialog')
    .getByRole('button', { name: /^理财-活期理财账户/ })
    .click();
  await app.getByRole('textbox', { name: '数量' }).fill('1');
  await exchange.begin('default', { answers: [{ path: BONUS, status: 502, times: 20 }] });
  await app.getByRole('button', { name: '确认', exact: true }).click();
  await expect.element(app.getByText('12,499.5 USDT')).toBeVisible();
  await expect.element(app.getByRole('button', { name: /^至.*理财账户/ })).toBeVisible();
});

test.each([
  ['is closed', { code: '0', data: { openContract: 0 } }, '理财账户'],
  ['may be open', { status: 502 }, '合约账户'],
])('who has no futures account invests: where it %s', async (_, answer, target) => {
  await exchange.begin('new user');
  await signInTo(exchange, 'new@tembix.test');
  const answers = [{ path: '/futures/api/user/get_user_config', times: 20, ...answer }];
  await exchange.begin('earn', { answers });
  const { left } = await open('spot', 'future', '1');
  await left(target).toBeVisible();
});

test('who has a spot account only hears what else there is', async () => {
  await exchange.begin('new user');
  await signInTo(exchange, 'new@tembix.test');
  await exchange.begin('default', { answers: [CLOSED_FUTURES] });
  const app = await openApp('/dwTransferScreen');
  await expect.element(app.getByText('无法使用划转')).toBeVisible();
  await app.getByRole('button', { name: '暂不开通' }).click();
  await expect.element(app.getByRole('heading', { name: '划转' })).not.toBeInTheDocument();
});

test('where earn is closed, who has a spot account only is led to a futures account', async () => {
  await exchange.begin('new user');
  await signInTo(exchange, 'new@tembix.test');
  await exchange.begin('earn', { offered: false, answers: [CLOSED_FUTURES] });
  const app = await openApp('/dwTransferScreen');
  await expect.element(app.getByText('合约账户尚未开通')).toBeVisible();
  await expect.element(app.getByRole('button', { name: '开通合约' })).toBeVisible();
  expect(app.getByRole('dialog').query()).toBeNull();
});
