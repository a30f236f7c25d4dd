/*
 * Takes the password sheet through its last two attempts in a browser: a wrong guess with one
 * attempt left over, then the one that uses up the last. Both the stored verifier and the stored
 * number of attempts have to be in place before the sheet opens.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { makeVerifier } from '@/platform/secretVerifier';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, secureEntryKey, storePasswordVerifier } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import '@/ui-kit/styles.css';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { verifyLoginPassword } from './verifyLoginPassword';

/** Fewer hash rounds than in the app, to keep the test fast. */
const FEW_ROUNDS = 1_000;

test('requires a new sign-in after too many wrong passwords', async () => {
  await signInTo(await openExchange());
  await storePasswordVerifier(makeVerifier('Tembix2026!', FEW_ROUNDS));
  const attemptsKey = secureEntryKey(currentSession().uid ?? '', 'passwordAttempts');
  // With two attempts left, the first wrong guess leads to the message about one remaining, and
  // the second to the dialog.
  const attemptsLeft = '2';
  await secureStore().set(attemptsKey, attemptsLeft);
  await render(<OverlayHost />);
  const field = page.getByPlaceholder('请输入登录密码');
  const guess = async (password: string) => {
    await field.fill(password);
    await userEvent.keyboard('{Enter}');
  };
  const tooMany = page.getByText(/^密码错误次数过多/);

  // Not awaited yet, because it resolves only after the dialog at the end is closed.
  const result = verifyLoginPassword();
  await expect.element(field).toHaveFocus();
  const lostFocus = vi.fn();
  field.element().addEventListener('blur', lostFocus);
  await guess('Tembix2026');
  await expect.element(page.getByText('登录密码错误 （剩余 1 次）')).toBeVisible();
  // The field keeps the focus, so the keyboard stays open for another try.
  expect(lostFocus).not.toHaveBeenCalled();
  // Differs from the right password only in the case of its first letter.
  await guess('tembix2026!');
  await expect.element(tooMany).toBeVisible();
  await page.getByRole('button', { name: '知道了' }).click();
  expect(await result).toBe(false);

  // Another call has to show the dialog again, without a further guess.
  void verifyLoginPassword();
  await expect.element(tooMany).toBeVisible();
});
