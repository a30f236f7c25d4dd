import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { virtualAuthenticatorOptions } from '@/platform/passkeys/testing/virtualAuthenticatorOptions';
import { openPhone } from './support/openPhone';
import { button, dialog } from './support/pageElements';
import { signIn } from './support/signIn';

const EMAIL = 'demo@tembix.test';
/** Purpose of the code that the exchange sends before a passkey is added. */
const ADD_PASSKEY = '50';

/**
 * Adds a virtual fingerprint reader, which replaces the browser's own dialogs. Returns a function
 * that sets whether it recognises the finger.
 */
async function addFingerprintReader(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('WebAuthn.enable');
  const { authenticatorId } = await session.send('WebAuthn.addVirtualAuthenticator', {
    options: virtualAuthenticatorOptions,
  });
  return (isUserVerified: boolean) =>
    session.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified });
}

test('adds a passkey, signs the user in with it, and removes it', async () => {
  const phone = await openPhone('/passkeyHomeScreen');
  const { page, exchange } = phone;
  const setFingerRecognised = await addFingerprintReader(page);
  await signIn(phone);
  await button(page, '添加通行密钥').tap();
  const findCode = () => exchange.codes.validCodes().find(({ purpose }) => purpose === ADD_PASSKEY);
  await expect.poll(findCode).toBeDefined();
  await dialog(page, '安全验证')
    .getByRole('textbox')
    .fill(findCode()?.code ?? '');
  await page.getByText('未命名').waitFor();

  await page.evaluate(() => localStorage.clear());
  await page.goto('/login');
  await page.getByPlaceholder('请输入邮箱').fill(EMAIL);
  await setFingerRecognised(false);
  await button(page, '下一步').tap();
  await page.getByText('验证已取消。请重试或切换到其他验证方式').waitFor();

  await setFingerRecognised(true);
  await button(page, '重新验证').tap();
  await page.getByText('登录成功').waitFor();

  await page.goto('/passkeyHomeScreen');
  await button(page, '删除').tap();
  await button(page, '继续').tap();
  await page.getByText('删除成功').waitFor();
  await button(page, '添加通行密钥').waitFor();
});
