/*
 * Runs the passkey flows in the whole app, with a virtual authenticator as the device and a test
 * exchange that answers the requests. The first tests verify an action through `verifyForAction`
 * and look at what reaches `send`. The later ones approve a scanned operation and remove passkeys,
 * and mostly check what happens when the user leaves a page while a request is still pending. Held
 * responses make that timing repeatable: a test leaves first, and then lets the answer arrive.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { closeLockScreen, go, pop, push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { installVirtualAuthenticator } from '@/platform/passkeys/testing/installVirtualAuthenticator';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { verifyForAction } from '@/views/security/verification';
import type { VerificationResult } from '@/views/sending';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let device: Awaited<ReturnType<typeof installVirtualAuthenticator>>;

/**
 * Stands for the request that needs the verification. It reports success, so the verification can
 * end.
 */
const send = vi.fn(
  async (): Promise<VerificationResult> => ({ isDone: true, data: null, areCodesUsed: true }),
);
const toast = () => toastStore.getState().toast?.text;
/** Covered pages stay mounted, so the last button is the one on the top page. */
const tap = (name: string) => page.getByRole('button', { name }).last().click();

/**
 * Fills in the current code of the authenticator app, which is asked for when passkeys are added
 * or removed.
 */
async function verifyByAuthenticator() {
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').fill(await exchange.authenticatorCode());
}

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // `send` is shared by the tests in this file, so calls left over from an earlier one would break
  // the checks for exactly one call.
  send.mockClear();
  device = await installVirtualAuthenticator();
  exchange = await openExchange();
  await exchange.beginScenario('authenticator');
  // The session has to exist before the app opens, and the scenario before the sign-in.
  await signInTo(exchange);
  await openApp('/main');
});
afterEach(() => device.remove());

test('lets a user without a passkey add one, and verifies the action with it', async () => {
  const end = verifyForAction('withdrawOnChain')(send);
  // The new passkey doesn't complete the action by itself: after the authenticator's code has been
  // accepted, the user still has to go on to the verification.
  await tap('添加通行密钥');
  await verifyByAuthenticator();
  await tap('去认证');
  await end;
  const token = expect.any(String);
  // The same token is expected under both names.
  expect(send).toHaveBeenCalledExactlyOnceWith({ validateType: 2, token, passKeyToken: token });
});

test('asks for the codes of all factors if the user prefers another way', async () => {
  await exchange.beginScenario('phone number');
  const end = verifyForAction('withdrawInternal')(send);
  await tap('其他认证方式');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  // The codes go to whichever field has the focus, not to a chosen one. The test therefore also
  // depends on the focus moving on after each code, in the order email, text message,
  // authenticator.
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
    // `canAskAgain`: the sheet stays open for correcting a wrong code.
    true,
  );
});

test.each([0, 1])(
  "asks for the authenticator's code even if the exchange first reports no authenticator (passkeys: %i)",
  async (passkeyStatus) => {
    const path = '/spot/api/common/user_info';
    const data = { id: '10000001', email: 'demo@tembix.test', passkeyStatus };
    // Both answers are given only once. The account data name no authenticator, and the second
    // answer says that there is a passkey, even in the case where `passkeyStatus` is 0.
    const responses = [
      { path, code: '0', data, times: 1 },
      { path: '/customer/api/passkey/hasPassKeyFromToken', code: '0', data: true, times: 1 },
    ];
    await exchange.beginScenario('default', { responses });
    void verifyForAction('withdrawOnChain')(send);
    await tap('其他认证方式');
    const sheet = page.getByRole('dialog', { name: '安全验证' });
    await expect.element(sheet.getByLabelText('2FA验证码')).toBeVisible();
  },
);

// An empty answer counts as having no passkeys, so the introduction appears. A failed request
// offers to load again. The other way to verify has to be available in both cases.
test.each([
  ['the exchange returns no list of passkeys', { code: '0', data: null }, '无需密码即可登录'],
  ['the passkeys cannot be loaded', { status: 502, times: 99 }, '重新加载'],
])('offers codes instead if %s', async (_, response, expectedText) => {
  await exchange.beginScenario('default', {
    responses: [{ path: '/spot/api/passkey/list', ...response }],
  });
  void verifyForAction('withdrawOnChain')(send);
  await expect.element(page.getByText(expectedText)).toBeVisible();
  await tap('其他认证方式');
  await expect.element(page.getByRole('dialog', { name: '安全验证' })).toBeVisible();
});

test('cancels the action if the user leaves the passkey page', async () => {
  const end = verifyForAction('card')(send);
  await expect.element(page.getByText('无需密码即可登录')).toBeVisible();
  go('/main');
  // The promise has to settle although nothing was verified; otherwise the test would hang here.
  await end;
  expect(send).not.toHaveBeenCalled();
});

/** Operation as the exchange describes it after the code was scanned. */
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

/**
 * The fields in `missing` replace those of the complete withdrawal, because they are spread last.
 */
const openScannedOperation = (missing = {}) =>
  void push('/dwQrBiometricVerificationScreen', {
    scanQrcodeString: 'biometric_verification_withdraw',
    verificationModel: { ...withdrawal, ...missing },
  });

// The last case changes only the type: an internal payment needs `paymentAccount`, which is null
// here, and the address that is still present doesn't make up for it.
test.each([
  ['kind', { operationType: null }],
  ['fee', { free: null }],
  ['address', { linkAddr: '' }],
  ['payee', { operationType: 0 }],
])('only lets the user decline a scanned operation whose %s is missing', async (_, missing) => {
  openScannedOperation(missing);
  await expect.element(page.getByText(/因此只能拒绝/)).toBeVisible();
  // `elements()` doesn't wait, so the text above has to be visible before the buttons are
  // collected.
  const buttons = page.getByRole('button').elements();
  expect(buttons.filter(({ textContent }) => /通行密钥/.test(textContent))).toEqual([]);
  await expect.element(page.getByRole('button', { name: '退出认证' })).toBeVisible();
});

test('approves a scanned operation only with a passkey', async () => {
  openScannedOperation();
  // The page splits the address into three pieces, "TJRa", 26 characters and "RTv8". Finding it
  // whole shows that none is lost or repeated.
  await expect.element(page.getByText('TJRabPrwbZy45sbavfcjinPJC18kjpRTv8')).toBeVisible();
  await expect.element(page.getByText('1,234.5 USDT')).toBeVisible();
  await tap('添加通行密钥');
  await expect.element(page.getByText('无需密码即可登录')).toBeVisible();
  // The first tap opened the passkey page from the operation. This one, on the passkey page,
  // starts adding.
  await tap('添加通行密钥');
  await verifyByAuthenticator();
  await expect.element(page.getByText('未命名')).toBeVisible();
  pop();

  // The user leaves while the passkey request is loading, and scans the code again. The first
  // request must not ask for a passkey any more.
  const getCredential = vi.spyOn(navigator.credentials, 'get');
  const respond = holdResponse('getLoginValidateOption');
  await tap('通行密钥认证');
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  openScannedOperation();
  await expect.element(page.getByText('1,234.5 USDT')).toBeVisible();
  respond();
  // Nothing on the page shows that a request was not made, so the test gives it a moment to
  // happen.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(getCredential).not.toHaveBeenCalled();

  // The user stays on the page while the verification fails, so a message has to appear.
  await device.setFingerKnown(false);
  await tap('通行密钥认证');
  await expect.poll(toast).toBe('认证失败');
  await device.setFingerKnown(true);
  // The user leaves while the exchange is checking the passkey. A message says that nothing was
  // sent.
  vi.mocked(window.fetch).mockRestore();
  const respondToValidation = holdResponse('passkey/validate');
  await tap('通行密钥认证');
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  openScannedOperation();
  await expect.element(page.getByText('1,234.5 USDT')).toBeVisible();
  respondToValidation();
  // The message names the operation, because the user may be looking at something else by now.
  await expect.poll(toast).toBe('提币 1,234.5 USDT：未提交');
  vi.mocked(window.fetch).mockRestore();
  // On some phones, the passkey dialog puts the app into the background, which locks it.
  const originalGet = CredentialsContainer.prototype.get.bind(navigator.credentials);
  // Opens the lock screen in the middle of the request, once. The original method is taken from
  // the prototype, as `navigator.credentials.get` is the spy itself at this point.
  getCredential.mockImplementationOnce((options) => {
    void push('/securityAppLockVerify');
    return originalGet(options);
  });
  await tap('通行密钥认证');
  // The lock screen must not count as leaving the page, or the approval would be dropped.
  await expect.poll(toast).toBe('认证成功');
  closeLockScreen();
  // After a successful approval the page of the operation closes, also when it was covered by the
  // lock screen.
  await expect.element(page.getByText('确认操作')).not.toBeInTheDocument();
});

test('removes a second passkey while the removal of the first is still pending', async () => {
  // "Mine" gets the ID 1 and "Stranger" the ID 2.
  const list = ['Mine', 'Stranger'].map((name, place) => ({ id: place + 1, name }));
  const responses = [
    { path: '/spot/api/passkey/list', code: '0', data: { list }, times: 99 },
    { path: '/spot/api/passkey/delete', code: '0', data: true, times: 2 },
  ];
  await exchange.beginScenario('default', { responses });
  const remove = async (name: string) => {
    void push('/passkeyHomeScreen');
    const row = page.getByRole('listitem').filter({ hasText: name }).last();
    await row.getByRole('button', { name: '删除' }).click();
    await tap('继续');
    await verifyByAuthenticator();
  };
  // Matches the body of the request that removes "Mine", so the removal of "Stranger" isn't held
  // back.
  const respond = holdResponse('"id":1');
  await remove('Mine');
  await expect.element(page.getByText('正在确认：移除通行密钥（Mine）')).toBeVisible();
  await page
    .getByRole('dialog', { name: '安全验证' })
    .getByRole('button', { name: '关闭' })
    .click();
  await page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  // The first removal is still unanswered here. It must not block the second one or receive its
  // result.
  await remove('Stranger');
  await expect.poll(toast).toBe('删除成功');
  respond();
  // The late result carries the name of its passkey, which tells it apart from the plain message
  // for the second removal.
  await expect.poll(toast).toBe('移除通行密钥（Mine）：删除成功');
});
