/*
 * Passes texts to openScannedCode as if the scanner had read them, with the whole app running, and
 * checks the page or message that each leads to. Every test first opens an exchange and signs in,
 * then opens a page to start from. The calls aren't awaited, because some end only when the page
 * they have opened is closed.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { openScannedCode } from './scanAndOpen';

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
});

test('signs in a browser when the user confirms it, and refuses the same code afterwards', async () => {
  const screen = await openApp('/settings');
  void openScannedCode('web-login-0001');
  await expect.element(screen.getByText('Chrome on Windows')).toBeVisible();
  await screen.getByRole('button', { name: '确认登录' }).click();
  await expect.element(screen.getByText('操作成功')).toBeVisible();
  await expect.poll(() => location.pathname).toBe('/settings');
  // The confirmation has used up the code, so now the look-up of the browser already fails and the
  // confirmation page doesn't open.
  void openScannedCode('web-login-0001');
  await expect.element(screen.getByText('二维码已过期')).toBeVisible();
});

test.each(['关闭', '取消'])(
  'lets the user leave with "%s" while the sign-in of a browser is pending',
  async (name) => {
    const screen = await openApp('/settings');
    void openScannedCode('web-login-0001');
    // Set up before the tap, so that the response is held back and the sign-in stays pending until
    // release().
    const release = holdResponse('confirm_pc_login');
    await screen.getByRole('button', { name: '确认登录' }).click();
    await expect.element(screen.getByText('正在确认：扫描二维码确认登录')).toBeVisible();
    await screen.getByRole('button', { name }).click({ force: true });
    await expect.poll(() => location.pathname).toBe('/settings');
    release();
    // The outcome is still reported after the user has left the page.
    await expect.element(screen.getByText('扫描二维码确认登录：操作成功')).toBeVisible();
  },
);

test.each([
  ['https://tembix.test/assets/red-packet?code=LUCK&type=1', '/redpackScreen'],
  ['tembix://pay?type=1&key=10000002-USDT', '/dwWithdrawScreen'],
  ['biometric_verification_transfer', '/dwQrBiometricVerificationScreen'],
])('given the code "%s", opens %s', async (text, path) => {
  await openApp('/settings');
  void openScannedCode(text);
  await expect.poll(() => location.pathname).toBe(path);
});

// The first has an empty key and is refused without a request; the second has an id but no
// inviter.
test.each([
  ['tembix://pay?type=1&key=', '无效的收款码'],
  ['/dorn-vale?id=7', '当前活动不存在'],
  ['', '无效的二维码'],
])('refuses the code "%s" with the message: %s', async (text, message) => {
  const screen = await openApp('/settings');
  void openScannedCode(text);
  await expect.element(screen.getByText(message)).toBeVisible();
});
