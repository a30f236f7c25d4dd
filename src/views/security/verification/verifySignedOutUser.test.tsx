import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { anything } from '@/lib/read';
import { failure, post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { installVirtualAuthenticator } from '@/platform/passkeys/testing/installVirtualAuthenticator';
import { signInTo } from '@/session/testing/signInTo';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { registerPasskey } from '@/views/security/passkeys/testing/registerPasskey';
import '@/ui-kit/styles.css';
import { type VerificationFields, type VerificationItem, verifySignedOutUser } from '.';

const EMAIL = 'demo@tembix.test';
const MOBILE = '+86 13800138000';
/**
 * Before it deletes a passkey, the exchange requires one code: by email, or by phone if the account
 * has no email address.
 */
const byEmail = { type: 'email', account: EMAIL, operationType: '50' } as const;
const byMobile = { type: 'mobile', account: '13800138000', operationType: '50' } as const;

let exchange: Awaited<ReturnType<typeof openExchange>>;
let device: Awaited<ReturnType<typeof installVirtualAuthenticator>>;

/**
 * Moved forward before each test, so that the pause between two codes from an earlier test is over.
 */
let now = Date.now();

beforeEach(async () => {
  now += 200_000;
  vi.setSystemTime(now);
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  device = await installVirtualAuthenticator();
  exchange = await openExchange();
  await signInTo(exchange);
  await registerPasskey(exchange);
  await render(<OverlayHost />);
});
afterEach(async () => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
  vi.useRealTimers();
  await device.remove();
});

const deletePasskey = (fields: VerificationFields) =>
  post('/spot/api/passkey/delete', {
    body: { ...fields, validateType: 1, id: 1 },
    read: anything,
  });

const startVerification = (...items: VerificationItem[]) =>
  verifySignedOutUser({ items, submit: deletePasskey });

const codesTo = async (to: string) => (await exchange.sentCodes()).filter((code) => code.to === to);
async function codeFor(to: string) {
  // The code is sent only after the sheet's script has loaded.
  await expect.poll(() => codesTo(to)).toHaveLength(1);
  return (await codesTo(to))[0]?.code ?? '';
}
const wrongCodeFor = (code: string) => (code === '000000' ? '111111' : '000000');

const sheet = page.getByRole('dialog', { name: '安全验证' });
const button = (name: string | RegExp) => sheet.getByRole('button', { name });

test('requests a single code immediately, submits it as soon as it is complete, and lets the user correct it', async () => {
  const passed = startVerification(byEmail);
  const code = await codeFor(EMAIL);
  const field = sheet.getByLabelText('邮箱验证码 (dem*@tembix.test)');
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard(wrongCodeFor(code));
  await expect.element(sheet.getByText('验证码错误')).toBeVisible();
  await expect.element(field).toBeInvalid();
  await userEvent.keyboard('{Backspace}'.repeat(6));
  await userEvent.keyboard(code);
  expect(await passed).toMatchObject({ code: '0', data: true });
  await expect.element(sheet).not.toBeInTheDocument();
});

test('submits several factors together, and keeps the correct ones if one is wrong', async () => {
  await exchange.beginScenario('authenticator');
  const passed = startVerification(byEmail, { type: 'google' }, { type: 'password' });
  await expect.element(button('确认')).toBeDisabled();
  expect(await codesTo(EMAIL)).toEqual([]);
  await button('发送验证码').dblClick();
  await codeFor(EMAIL);

  await userEvent.keyboard('123456');
  const google = sheet.getByLabelText('2FA验证码');
  await expect.element(google).toHaveFocus();
  const correctCode = await exchange.authenticatorCode();
  await userEvent.keyboard(wrongCodeFor(correctCode));
  await expect.element(sheet.getByLabelText('登录密码')).toHaveFocus();
  await userEvent.keyboard('p');
  await button('确认').click();
  await expect.element(sheet.getByRole('alert')).toHaveTextContent('身份验证器验证码错误');

  await google.fill(correctCode);
  await sheet.getByLabelText('登录密码').click();
  await userEvent.keyboard('{Enter}');
  expect(await passed).toMatchObject({ code: '0' });
});

test("doesn't focus a filled password when the user returns from another app", async () => {
  void startVerification({ type: 'password' }, { type: 'google' });
  const [password, google] = [sheet.getByLabelText('登录密码'), sheet.getByLabelText('2FA验证码')];
  const isHidden = vi.spyOn(document, 'hidden', 'get');
  const leaveAppAndReturn = () => {
    for (const hidden of [true, false]) {
      isHidden.mockReturnValue(hidden);
      document.dispatchEvent(new Event('visibilitychange'));
    }
  };
  await expect.element(password).toHaveFocus();
  leaveAppAndReturn();
  await expect.element(password).toHaveFocus();
  await userEvent.keyboard('Tembix2026!');
  leaveAppAndReturn();
  await expect.element(google).toHaveFocus();
  await userEvent.keyboard('12');
  leaveAppAndReturn();
  await expect.element(google).toHaveFocus();
});

test('continues the pause between two codes after the sheet is closed', async () => {
  const first = startVerification(byEmail);
  const code = await codeFor(EMAIL);
  await expect.element(button('60 S')).toBeDisabled();
  await button('关闭').click();
  expect(await first).toBeNull();

  const second = startVerification(byEmail);
  await expect.element(button('60 S')).toBeDisabled();
  vi.setSystemTime(now + 60_000);
  await expect.element(button('发送验证码')).toBeEnabled();
  // The exchange's clock hasn't moved, so it refuses to send another code. The first one is still
  // valid.
  await button('发送验证码').click();
  await expect.element(sheet.getByText('发送过于频繁，请一分钟后再试')).toBeVisible();
  await expect.element(button('发送验证码')).toBeEnabled();
  await userEvent.keyboard(code);
  expect(await second).toMatchObject({ code: '0' });

  // The code has been used, so another one can be sent immediately. The clock moves by a
  // millisecond because the exchange takes identical requests with the same timestamp for
  // repetitions by the browser.
  vi.setSystemTime(now + 60_001);
  void startVerification(byEmail);
  expect(await codeFor(EMAIL)).not.toBe(code);
});

test('lets the user choose between email and phone if one code is enough, and submits only that one', async () => {
  await exchange.beginScenario('phone number');
  const submit = vi.fn(async () => failure('1', 'No'));
  void verifySignedOutUser({ items: [byEmail, byMobile], eitherContact: true, submit });
  await codeFor(EMAIL);
  await userEvent.keyboard('12345');
  await button('使用手机号').click();
  await codeFor(MOBILE);
  await expect.element(sheet.getByLabelText('手机验证码 (138******8000)')).toHaveFocus();
  await userEvent.keyboard('654321');
  await expect.element(sheet.getByText('No')).toBeVisible();
  const code = { smsCode: '654321', smsAuthCode: '654321', smsValidCode: '654321' };
  expect(submit).toHaveBeenCalledExactlyOnceWith(code, ['mobile']);
  await button('使用邮箱').click();
  await expect.element(sheet.getByLabelText('邮箱验证码')).toHaveValue('12345');
});

test('finds the code in a copied message', async () => {
  const readText = vi.spyOn(navigator.clipboard, 'readText');
  readText.mockResolvedValue('Your Tembix code is 123 456. It is good for 5 minutes.');
  void startVerification({ type: 'google' }, { type: 'capitalPwd' });
  await button('粘贴').first().click();
  await expect.element(sheet.getByLabelText('2FA验证码')).toHaveValue('123456');
  await expect.element(sheet.getByLabelText('资金密码')).toHaveFocus();
});
