import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { lastDepositCoin } from '@/data/deposits';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const ADDRESS = '/spot/api/finance/get_charge_addressV2';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

async function open(address: string) {
  const app = await openApp(address);
  const button = (name: string | RegExp) => app.getByRole('button', { name });
  return { app, button, text: (text: string | RegExp) => app.getByText(text) };
}

test('an address with a memo shows both, and copies what is seen', async () => {
  const copied = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  const { button, text } = await open('/depositTabScreen?coin=XRP');
  await expect.element(button('复制标签')).toBeVisible();
  await button('复制地址').click();
  await button('复制标签').click();
  const [[address = ''] = [], [memo = ''] = []] = copied.mock.calls;
  expect(address).toMatch(/^r[^_]{33}$/);
  expect(memo).toMatch(/^\d{8}$/);
  expect(text(memo).query()).not.toBeNull();
});

test('a reload comes back to the coin and network on screen, and the next visit to the coin', async () => {
  const { app, button } = await open('/depositTabScreen?coin=USDT');
  await app.getByRole('combobox', { name: '币种' }).click();
  await button(/^BTC/).first().click();
  await button(/^BEP20/).click();
  await expect.element(button('复制地址')).toBeVisible();
  expect(location.search).toBe('?coin=BTC&network=BTCBEP20&initialType=onChain');
  expect(lastDepositCoin.get()).toBe('BTC');
});

test('without a coin in its address the page opens with the last one', async () => {
  lastDepositCoin.set('XRP');
  const { app, button } = await open('/depositTabScreen');
  await expect.element(button('复制标签')).toBeVisible();
  await expect.element(app.getByRole('combobox', { name: '币种' })).toHaveTextContent('XRP');
});

test('another network takes the address away at once', async () => {
  const { app, button, text } = await open('/depositTabScreen?coin=USDT');
  await button(/^TRC20/).click();
  await expect.element(text(/^T[\w]{20}/)).toBeVisible();
  await exchange.begin('slow network', { milliseconds: 1500 });
  await app.getByRole('combobox', { name: '转账网络' }).click();
  await button(/^ERC20/).click();
  await expect.poll(() => text(/^T[\w]{20}/).query()).toBeNull();
  await expect.element(text(/^0x/)).toBeVisible();
});

test('an address without the memo that it needs is not shown', async () => {
  const data = { addressStr: 'rPT1Sjq2YGrBMTttX4GZHjKu9dyfzbpAYe', memo: '' };
  await exchange.begin('default', { answers: [{ path: ADDRESS, code: '0', data, times: 9 }] });
  const { button, text } = await open('/depositTabScreen?coin=XRP');
  await expect.element(button('重新加载')).toBeVisible();
  expect(text(/^rPT1/).query()).toBeNull();
});

test('nobody is asked whether he may deposit before he gets his address', async () => {
  const answers = [{ path: '/spot/api/sumsub/get_equity', code: '0', data: {}, times: 9 }];
  await exchange.begin('default', { answers });
  const { button } = await open('/depositHome?coin=xrp');
  await expect.element(button('复制地址')).toBeVisible();
});

test('who may not deposit reads so in place of an address', async () => {
  await exchange.begin('deposits need identity');
  const { text } = await open('/depositHome?coin=xrp');
  await expect.element(text('请先完成身份认证')).toBeVisible();
});

test('a network that closes takes its address away, and no other one steps in', async () => {
  const { app, button, text } = await open('/depositHome?coin=btc');
  await button(/^BEP20/).click();
  await expect.element(button('复制地址')).toBeVisible();
  await button('分享').click();
  await expect.element(button('复制链接')).toBeVisible();
  await exchange.begin('paused network', { way: 'deposit', coin: 'BTC', network: 'BEP20' });
  await expect.element(text('暂不支持充币')).toBeVisible();
  expect(button('复制地址').query()).toBeNull();
  await expect.poll(() => app.getByRole('dialog').query()).toBeNull();
});

test('where no address can be had the page says why and offers another try', async () => {
  const answers = [{ path: ADDRESS, code: '9', msg: 'No address now' }];
  await exchange.begin('default', { answers });
  const { button, text } = await open('/depositTabScreen?coin=XRP');
  await expect.element(text('No address now')).toBeVisible();
  await expect.element(button('分享')).toBeDisabled();
  await button('重新加载').click();
  await expect.element(button('复制地址')).toBeVisible();
});

test('the code that others scan asks for the coin that is set', async () => {
  const { button, text } = await open('/depositTabScreen?initialType=internalTransfer');
  await button('去设置').click();
  await expect.element(text('Tether')).toBeVisible();
  await text('Tether').click();
  await expect.element(text('清空接收币种')).toBeVisible();
  // A reload comes back to it.
  expect(new URLSearchParams(location.search).get('coin')).toBe('USDT');
  await exchange.begin('default', {
    answers: [
      { path: '/spot/api/inner-transfer-qrcode/set-coinSymbol', code: '9', msg: 'Not now' },
    ],
  });
  await button('清空接收币种').click();
  await expect.element(text('Not now')).toBeVisible();
  await expect.element(text('清空接收币种')).toBeVisible();
});

test.each([
  ['refused', { code: '9', msg: 'Not this one' }, 'Not this one'],
  ['turned away', { status: 429 }, /./],
])(
  'whoever is %s when he asks for a coin has a code all the same, and hears why',
  async (_, answer, reason) => {
    const path = '/spot/api/inner-transfer-qrcode/set-coinSymbol';
    await exchange.begin('default', { answers: [{ path, ...answer, times: 99 }] });
    const { app, button, text } = await open(
      '/depositTabScreen?initialType=internalTransfer&coin=USDT',
    );
    await expect.element(app.getByRole('status').getByText(reason)).toBeVisible();
    await expect.element(text('10000001')).toBeVisible();
    await expect.element(button('去设置')).toBeVisible();
    await expect.element(text(/^收款码可能仍指定上次设置的币种。./)).toBeVisible();
  },
);
