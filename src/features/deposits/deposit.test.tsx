/*
 * Opens the deposit screen against a test exchange and checks what the user sees, copies and finds
 * in the URL. Before each test, a new exchange is opened and the user signs in to it; `open` then
 * loads a path and returns the locators that the test needs. Tests change the exchange's answers
 * with `beginScenario`. Called before `open`, it affects the first load; called later, it affects
 * a screen that is already showing.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { lastDepositCoin } from '@/data/deposits';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const ADDRESS_PATH = '/spot/api/finance/get_charge_addressV2';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // Has to come before the sign-in, which takes the exchange as its argument.
  exchange = await openExchange();
  await signInTo(exchange);
});

/**
 * `button` and `text` return locators, which search the page each time they are used. A test can
 * therefore create one before its element exists and wait for it.
 */
async function open(path: string) {
  const app = await openApp(path);
  const button = (name: string | RegExp) => app.getByRole('button', { name });
  return { app, button, text: (text: string | RegExp) => app.getByText(text) };
}

test('shows and copies the address and its memo separately', async () => {
  const copied = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  const { button, text } = await open('/depositTabScreen?coin=XRP');
  await expect.element(button('复制标签')).toBeVisible();
  await button('复制地址').click();
  await button('复制标签').click();
  // Takes the first argument of the first two calls, in the order of the clicks. If a call is
  // missing, the defaults give '', so the patterns below fail instead of the destructuring.
  const [[address = ''] = [], [memo = ''] = []] = copied.mock.calls;
  // Exactly 34 characters: `r` and 33 others, none of them an underscore.
  expect(address).toMatch(/^r[^_]{33}$/);
  expect(memo).toMatch(/^\d{8}$/);
  expect(text(memo).query()).not.toBeNull();
});

test('keeps coin and network after a reload, and the coin for the next visit', async () => {
  const { app, button } = await open('/depositTabScreen?coin=USDT');
  await app.getByRole('combobox', { name: '币种' }).click();
  await button(/^BTC/).first().click();
  await button(/^BEP20/).click();
  await expect.element(button('复制地址')).toBeVisible();
  // The URL has the `name` of the network, `BTCBEP20`, although the text of its button starts with
  // `BEP20`.
  expect(location.search).toBe('?coin=BTC&network=BTCBEP20&initialType=onChain');
  expect(lastDepositCoin.get()).toBe('BTC');
});

test('opens with the last coin if the URL contains none', async () => {
  // Must be set before the screen opens, because the screen reads it only for its initial state.
  lastDepositCoin.set('XRP');
  const { app, button } = await open('/depositTabScreen');
  await expect.element(button('复制标签')).toBeVisible();
  await expect.element(app.getByRole('combobox', { name: '币种' })).toHaveTextContent('XRP');
});

test('removes the old address immediately when the user chooses another network', async () => {
  const { app, button, text } = await open('/depositTabScreen?coin=USDT');
  await button(/^TRC20/).click();
  // Needs at least 21 characters starting with `T`, so a short label such as `TRC20` can't match.
  await expect.element(text(/^T[\w]{20}/)).toBeVisible();
  // The delay leaves a gap between the two addresses. Without it, the new address could arrive so
  // quickly that the test wouldn't notice an old one staying until then.
  await exchange.beginScenario('slow network', { milliseconds: 1500 });
  await app.getByRole('combobox', { name: '转账网络' }).click();
  await button(/^ERC20/).click();
  await expect.poll(() => text(/^T[\w]{20}/).query()).toBeNull();
  await expect.element(text(/^0x/)).toBeVisible();
});

test("doesn't show an address without the memo that it needs", async () => {
  // The request itself succeeds, with code '0'; only the empty memo makes the address unusable.
  const data = { addressStr: 'rPT1Sjq2YGrBMTttX4GZHjKu9dyfzbpAYe', memo: '' };
  await exchange.beginScenario('default', {
    responses: [{ path: ADDRESS_PATH, code: '0', data, times: 9 }],
  });
  const { button, text } = await open('/depositTabScreen?coin=XRP');
  await expect.element(button('重新加载')).toBeVisible();
  // Checked after the reload button has appeared. Earlier, the address could be absent just
  // because nothing had loaded yet.
  expect(text(/^rPT1/).query()).toBeNull();
});

test("shows the address without checking the user's identity level first", async () => {
  // Empty data says nothing about the user's level, and the address has to appear all the same.
  const responses = [{ path: '/spot/api/sumsub/get_equity', code: '0', data: {}, times: 9 }];
  await exchange.beginScenario('default', { responses });
  const { button } = await open('/depositHome?coin=xrp');
  await expect.element(button('复制地址')).toBeVisible();
});

test("shows the reason instead of an address if the user can't deposit", async () => {
  await exchange.beginScenario('deposits need identity');
  const { text } = await open('/depositHome?coin=xrp');
  await expect.element(text('请先完成身份认证')).toBeVisible();
});

test('removes the address when its network closes, without switching to another one', async () => {
  const { app, button, text } = await open('/depositHome?coin=btc');
  await button(/^BEP20/).click();
  await expect.element(button('复制地址')).toBeVisible();
  await button('分享').click();
  // Makes sure that the sheet is open, so that its absence at the end means that it was closed.
  await expect.element(button('复制链接')).toBeVisible();
  await exchange.beginScenario('paused network', {
    direction: 'deposit',
    coin: 'BTC',
    network: 'BEP20',
  });
  await expect.element(text('暂不支持充币')).toBeVisible();
  expect(button('复制地址').query()).toBeNull();
  await expect.poll(() => app.getByRole('dialog').query()).toBeNull();
});

test('shows why an address fails to load, and lets the user try again', async () => {
  // There is no `times` here, because the failure has to be over when the test presses the reload
  // button.
  const responses = [{ path: ADDRESS_PATH, code: '9', msg: 'No address now' }];
  await exchange.beginScenario('default', { responses });
  const { button, text } = await open('/depositTabScreen?coin=XRP');
  await expect.element(text('No address now')).toBeVisible();
  await expect.element(button('分享')).toBeDisabled();
  await button('重新加载').click();
  await expect.element(button('复制地址')).toBeVisible();
});

test('sets the coin of the receiving code, and keeps it if the exchange refuses to clear it', async () => {
  const { button, text } = await open('/depositTabScreen?initialType=internalTransfer');
  await button('去设置').click();
  await expect.element(text('Tether')).toBeVisible();
  await text('Tether').click();
  await expect.element(text('清空接收币种')).toBeVisible();
  // A reload keeps the coin.
  expect(new URLSearchParams(location.search).get('coin')).toBe('USDT');
  // Begins only after the coin has been set, so that just the clearing is refused.
  await exchange.beginScenario('default', {
    responses: [
      { path: '/spot/api/inner-transfer-qrcode/set-coinSymbol', code: '9', msg: 'Not now' },
    ],
  });
  await button('清空接收币种').click();
  await expect.element(text('Not now')).toBeVisible();
  await expect.element(text('清空接收币种')).toBeVisible();
});

// Each row has the words for the test's title, the response, and the text expected as the reason.
// `/./` accepts any message that isn't empty, as the row with status 429 supplies no text of its
// own.
test.each([
  ['refused', { code: '9', msg: 'Not this one' }, 'Not this one'],
  ['blocked by the rate limit', { status: 429 }, /./],
])(
  'shows a receiving code without a coin, and the reason, when the request for the coin is %s',
  async (_, response, reason) => {
    const path = '/spot/api/inner-transfer-qrcode/set-coinSymbol';
    await exchange.beginScenario('default', { responses: [{ path, ...response, times: 99 }] });
    const { app, button, text } = await open(
      '/depositTabScreen?initialType=internalTransfer&coin=USDT',
    );
    await expect.element(app.getByRole('status').getByText(reason)).toBeVisible();
    await expect.element(text('10000001')).toBeVisible();
    await expect.element(button('去设置')).toBeVisible();
    // The last `.` in the pattern requires one more character, so the reason has to follow this
    // sentence.
    await expect.element(text(/^收款码可能仍指定上次设置的币种。./)).toBeVisible();
  },
);
