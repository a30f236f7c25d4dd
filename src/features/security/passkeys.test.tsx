import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { go, pop, push, unlockPages } from '@/navigation';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { virtualDevice } from '@/platform/passkeys/testing/virtualDevice';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { proveFor } from '@/views/security/verification';
import type { Verdict } from '@/views/sending';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let device: Awaited<ReturnType<typeof virtualDevice>>;

const send = vi.fn(async (): Promise<Verdict> => ({ isDone: true, data: null, spent: true }));
const toast = () => toastStore.getState().toast?.text;
/** On the page that is on top. */
const tap = (name: string) => page.getByRole('button', { name }).last().click();

async function proveByAuthenticator() {
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').fill(await exchange.authenticatorCode());
}

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  send.mockClear();
  device = await virtualDevice();
  exchange = await openExchange();
  await exchange.begin('authenticator');
  await signInTo(exchange);
  await openApp('/main');
});
afterEach(() => device.remove());

test('who has no passkey adds one on the way, and proves with it who they are', async () => {
  const end = proveFor('withdrawOnChain')(send);
  await tap('添加通行密钥');
  await proveByAuthenticator();
  await tap('去认证');
  await end;
  const token = expect.any(String);
  expect(send).toHaveBeenCalledExactlyOnceWith({ validateType: 2, token, passKeyToken: token });
});

test('another way are codes of all factors that the account has', async () => {
  await exchange.begin('phone number');
  const end = proveFor('withdrawInternal')(send);
  await tap('其他认证方式');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  for (const code of ['111111', '222222', '333333']) {
    await expect.element(sheet.getByRole('textbox').first()).toBeVisible();
    await userEvent.keyboard(code);
  }
  await tap('确认');
  await end;
  expect(send).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      emailCode: '111111',
      smsCode: '222222',
      googleCode: '333333',
      validCodeType: 1,
    }),
    // Whether the sheet still asks.
    true,
  );
});

test.each([0, 1])(
  'whose authenticator the exchange tells of only now gives its code (passkeys: %i)',
  async (passkeyStatus) => {
    const path = '/spot/api/common/user_info';
    const data = { id: '10000001', email: 'demo@tembix.test', passkeyStatus };
    const answers = [
      { path, code: '0', data, times: 1 },
      { path: '/customer/api/passkey/hasPassKeyFromToken', code: '0', data: true, times: 1 },
    ];
    await exchange.begin('default', { answers });
    void proveFor('withdrawOnChain')(send);
    await tap('其他认证方式');
    const sheet = page.getByRole('dialog', { name: '安全验证' });
    await expect.element(sheet.getByLabelText('2FA验证码')).toBeVisible();
  },
);

test.each([
  ['are none, and no list of them', { code: '0', data: null }, '无需密码即可登录'],
  ['can’t be loaded', { status: 502, times: 99 }, '重新加载'],
])('who hears that his passkeys %s gets to the codes all the same', async (_, answer, shown) => {
  await exchange.begin('default', { answers: [{ path: '/spot/api/passkey/list', ...answer }] });
  void proveFor('withdrawOnChain')(send);
  await expect.element(page.getByText(shown)).toBeVisible();
  await tap('其他认证方式');
  await expect.element(page.getByRole('dialog', { name: '安全验证' })).toBeVisible();
});

test('leaving the passkey page gives the action up', async () => {
  const end = proveFor('card')(send);
  await expect.element(page.getByText('无需密码即可登录')).toBeVisible();
  go('/main');
  await end;
  expect(send).not.toHaveBeenCalled();
});

/** As the exchange tells it to whoever scans the code. */
const withdrawal = {
  operationType: 1,
  uid: '10000001',
  paymentAccount: null,
  linkAddr: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8',
  transferNetwork: 'TRC20',
  symbol: 'USDT',
  amount: '1234.5',
  free: '1',
};

const openScanned = (unsaid = {}) =>
  void push('/dwQrBiometricVerificationScreen', {
    scanQrcodeString: 'biometric_verification_withdraw',
    verificationModel: { ...withdrawal, ...unsaid },
  });

test.each([
  ['kind', { operationType: null }],
  ['fee', { free: null }],
  ['address', { linkAddr: '' }],
  ['payee', { operationType: 0 }],
])('a scanned operation that comes without its %s can only be declined', async (_, unsaid) => {
  openScanned(unsaid);
  await expect.element(page.getByText(/因此只能拒绝/)).toBeVisible();
  const buttons = page.getByRole('button').elements();
  expect(buttons.filter(({ textContent }) => /通行密钥/.test(textContent))).toEqual([]);
  await expect.element(page.getByRole('button', { name: '退出认证' })).toBeVisible();
});

test('a scanned operation is approved with a passkey only', async () => {
  openScanned();
  await expect.element(page.getByText('TJRabPrwbZy45sbavfcjinPJC18kjpRTv8')).toBeVisible();
  await expect.element(page.getByText('1,234.5 USDT')).toBeVisible();
  await tap('添加通行密钥');
  await expect.element(page.getByText('无需密码即可登录')).toBeVisible();
  await tap('添加通行密钥');
  await proveByAuthenticator();
  await expect.element(page.getByText('未命名')).toBeVisible();
  pop();

  // Who leaves while the challenge hangs, and scans anew, isn't asked for the first one.
  const asked = vi.spyOn(navigator.credentials, 'get');
  const letCome = holdAnswer('getLoginValidateOption');
  await tap('通行密钥认证');
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  openScanned();
  await expect.element(page.getByText('1,234.5 USDT')).toBeVisible();
  letCome();
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(asked).not.toHaveBeenCalled();

  await device.knowsFinger(false);
  await tap('通行密钥认证');
  await expect.poll(toast).toBe('认证失败');
  await device.knowsFinger(true);
  // Who leaves while the finger is looked at reads that nothing was sent.
  vi.mocked(window.fetch).mockRestore();
  const letPass = holdAnswer('passkey/validate');
  await tap('通行密钥认证');
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  openScanned();
  await expect.element(page.getByText('1,234.5 USDT')).toBeVisible();
  letPass();
  await expect.poll(toast).toBe('提币 1,234.5 USDT：未提交');
  vi.mocked(window.fetch).mockRestore();
  // Some phones leave the app while they ask for the finger: then it locks.
  const ask = CredentialsContainer.prototype.get.bind(navigator.credentials);
  asked.mockImplementationOnce((options) => {
    void push('/securityAppLockVerify');
    return ask(options);
  });
  await tap('通行密钥认证');
  await expect.poll(toast).toBe('认证成功');
  unlockPages();
  await expect.element(page.getByText('确认操作')).not.toBeInTheDocument();
});

test('a second passkey can be removed while nobody knows what came of the first', async () => {
  const list = ['Mine', 'Stranger'].map((name, place) => ({ id: place + 1, name }));
  const answers = [
    { path: '/spot/api/passkey/list', code: '0', data: { list }, times: 99 },
    { path: '/spot/api/passkey/delete', code: '0', data: true, times: 2 },
  ];
  await exchange.begin('default', { answers });
  const remove = async (name: string) => {
    void push('/passkeyHomeScreen');
    const row = page.getByRole('listitem').filter({ hasText: name }).last();
    await row.getByRole('button', { name: '删除' }).click();
    await tap('继续');
    await proveByAuthenticator();
  };
  const letCome = holdAnswer('"id":1');
  await remove('Mine');
  await expect.element(page.getByText('正在确认：移除通行密钥（Mine）')).toBeVisible();
  await page
    .getByRole('dialog', { name: '安全验证' })
    .getByRole('button', { name: '关闭' })
    .click();
  await page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  await remove('Stranger');
  await expect.poll(toast).toBe('删除成功');
  letCome();
  await expect.poll(toast).toBe('移除通行密钥（Mine）：删除成功');
});
