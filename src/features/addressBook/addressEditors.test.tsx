import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import type { KnownPayee } from '@/data/addressBook';
import { readSavedAddress } from '@/data/addressBook/KnownAddress';
import { readSavedPayee } from '@/data/addressBook/KnownPayee';
import { push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';

const waitUntilPageCanBeLeft = () =>
  new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS + 500));

test('links from the trust switch to the quick withdrawal settings while quick withdrawals are off', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const app = await openApp('/dwAddAddressScreen?coin=USDT');
  await app
    .getByText(/需先开启快捷提币/)
    .getByRole('button')
    .click();
  await expect.element(app.getByRole('heading', { name: '提币地址安全' })).toBeVisible();
});

test('preselects the first coin for a new address, and its network if there is only one', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const coins = { SOL: { coinName: 'SOL', sort: 7 }, XRP: { coinName: 'XRP', sort: 2 } };
  const path = '/spot/api/finance/v4/account_balance';
  const response = { path, code: '0', data: { allCoinMap: coins }, times: 99 };
  await exchange.beginScenario('default', { responses: [response] });
  const app = await openApp('/dwAddAddressScreen');
  const field = (name: string) => expect.element(app.getByRole('combobox', { name }));
  await field('币种').toHaveTextContent('XRP');
  await field('转账网络').toHaveTextContent('XRP');
});

test('locks the remark while it is being saved, and then closes the page', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const path = '/spot/api/addr/recent_withdraw_address/edit';
  await exchange.beginScenario('default', { responses: [{ path, code: '0', times: 9 }] });
  const app = await openApp('/dwAddressListScreen');
  const address = {
    id: '7',
    isRecent: true,
    symbol: 'USDT',
    coin: '',
    chain: 'TRC20',
    address: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8',
    memo: '',
    remark: '',
    isTrusted: false,
  };
  void push('/dwAddAddressScreen', { address });
  const remark = app.getByRole('textbox', { name: '备注' });
  await remark.fill('Ledger');
  const release = holdResponse('Ledger');
  await app.getByRole('button', { name: '保存' }).click();
  await expect.element(app.getByText(/^正在确认/)).toBeVisible();
  await userEvent.keyboard(' 2');
  await expect.element(remark).toHaveValue('Ledger');
  release();
  await expect.element(app.getByText(/：成功$/)).toBeVisible();
  await expect.element(remark).not.toBeInTheDocument();
});

test('reports a wrong verification code even if the user has left the page before the response', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await exchange.beginScenario('authenticator');
  const app = await openApp('/dwAddressListScreen');
  void push('/dwAddAddressScreen', { coin: 'USDT' });
  const button = (name: string | RegExp) => app.getByRole('button', { name }).last();
  const field = app.getByRole('textbox', { name: '提币地址' });
  await field.fill('TJRabPrwbZy45sbavfcjinPJC18kjpRTv8');
  await app.getByRole('combobox', { name: '转账网络' }).click();
  await button(/^TRC20/).click();
  await button('提交').click();
  await button('其他认证方式').click();
  const sheet = app.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').first().fill('000000');
  await sheet.getByRole('textbox').last().fill('000000');
  const release = holdResponse('TJRabPrwbZy45sbavfcjinPJC18kjpRTv8');
  await sheet.getByRole('button', { name: '确认' }).click();
  await waitUntilPageCanBeLeft();
  await sheet.getByRole('button', { name: '关闭' }).click();
  await expect.element(app.getByText(/^正在确认：提币地址 \w{4}…\w{4}（\w+）$/)).toBeVisible();
  await app.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  await expect.element(field).not.toBeInTheDocument();
  release();
  const refusalDialog = app.getByRole('dialog', { name: /^提币地址 \w{4}…\w{4}（\w+）$/ });
  await expect.element(refusalDialog.getByText(/验证码错误/)).toBeVisible();
});

test('can still save changes for a user whom the exchange no longer finds, unless the account name is edited', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const path = '/spot/api/inner_address/query_user';
  await exchange.beginScenario('default', { responses: [{ path, code: '10001', times: 99 }] });
  const app = await openApp('/dwAddressListScreen');
  const address: KnownPayee = {
    id: '7',
    place: 0,
    isRecent: false,
    uid: '10000002',
    kind: 'email',
    account: 'gone@tembix.test',
    dialCode: '',
    nickname: 'Gone',
    avatarUrl: '',
    remark: '',
    isTrusted: true,
    hasChanged: false,
  };
  void push('/dwAddInnerAddressScreen', { address });
  const save = app.getByRole('button', { name: '确认', exact: true });
  await expect.element(save).toBeEnabled();
  await app.getByRole('textbox', { name: '邮箱' }).fill('gone@tembix.tes');
  await expect.element(app.getByText('用户不存在')).toBeVisible();
  await expect.element(save).toBeDisabled();
});

test('searches for a typed phone number with the default dial code, even if the saved number had none', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const app = await openApp('/dwAddressListScreen');
  const address = readSavedPayee({ id: 7, accountType: 'phone', account: '13800138000' });
  void push('/dwAddInnerAddressScreen', { address });
  const dialCode = (name: string) => app.getByRole('button', { name, exact: true });
  await expect.element(dialCode('--')).toBeVisible();
  const field = app.getByRole('textbox', { name: '手机' });
  // The field drops the character, so the number is still the saved one.
  await userEvent.type(field, '+');
  await expect.element(dialCode('--')).toBeVisible();
  await field.fill('13800138001');
  await expect.element(dialCode('+86')).toBeVisible();
});

test('fills in coin and network of an address that was saved with both in one text', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const app = await openApp('/dwAddressListScreen');
  const address = readSavedAddress({
    id: 7,
    symbol: 'USDTERC20',
    address: '0x52908400098527886E0F7030069857D2E4169EE7',
  });
  void push('/dwAddAddressScreen', { address });
  const field = (name: string) => expect.element(app.getByRole('combobox', { name }));
  await field('币种').toHaveTextContent('USDT');
  await field('转账网络').toHaveTextContent('ERC20');
});
