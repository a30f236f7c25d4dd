/*
 * Tests how long an authenticator key lives: when the same one is shown again, and when it has to
 * be replaced or hidden. The page tests drive the app against a test exchange and compare the
 * label of the copy button between visits, while two others use the query or the store directly.
 * Holding back a response keeps a change pending, so that a test can leave the page and return
 * before the outcome is known.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { pop, push } from '@/navigation';
import { createQueryClient } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { secureStore } from '@/platform/secureStorage';
import { currentSession } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { deleteExpiredAuthenticatorKeys } from '..';
import { newAuthenticatorLookUp } from '../changes/protection.lookUp';
import { authenticatorKeyQuery } from './authenticatorKeyQuery';
import {
  deleteAuthenticatorKey,
  storeAuthenticatorKey,
  storedAuthenticatorKey,
} from './storedAuthenticatorKey';

let exchange: Awaited<ReturnType<typeof openExchange>>;

/**
 * Matched by its fixed words only, as the rest of the label differs from key to key. The tests
 * compare the whole aria-label to tell keys apart.
 */
const key = page.getByRole('button', { name: /复制密钥/ });
const tap = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
/** The loading dialog can be left after three seconds. */
const leaveLoadingDialog = () =>
  page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
});

test('keeps the authenticator key across reloads until its page is closed, for ten minutes at most', async () => {
  await signInTo(exchange);
  // Each call has a new query client and a new visit, so nothing comes from the query cache. An
  // equal key can only have been read from the secure store.
  const load = async () => {
    const query = authenticatorKeyQuery({ isChange: false, visitId: crypto.randomUUID() });
    return (await createQueryClient().fetchQuery(query)).googleKey;
  };
  const first = await load();
  expect(await load()).toBe(first);
  deleteAuthenticatorKey(currentSession());
  const second = await load();
  expect(second).not.toBe(first);

  // Simulates a restart after the phone has closed the app: the page that would delete the key
  // isn't open.
  const isStored = () =>
    secureStore()
      .keys()
      .some((key) => secureStore().get(key)?.includes(second));
  // Taken from the real clock just after the key was stored. Nine minutes later, slightly less
  // than one of the ten minutes is left.
  const now = Date.now();
  // The timers have to be faked before deleteExpiredAuthenticatorKeys starts its own, or advancing
  // the time wouldn't reach it.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'], now: now + 9 * 60_000 });
  onTestFinished(() => void vi.useRealTimers());
  deleteExpiredAuthenticatorKeys();
  // 9:00 plus 59 seconds is 9:59, when the key must still be there; two more seconds make 10:01,
  // past the limit.
  vi.advanceTimersByTime(59_000);
  expect(isStored()).toBe(true);
  vi.advanceTimersByTime(2_000);
  expect(isStored()).toBe(false);
});

test('continues to link a first authenticator after a reload, without asking for the code of an old one', async () => {
  await signInTo(exchange);
  await openApp('/googleVerificationBindUpdate');
  await expect.element(key).toBeVisible();
  await tap('下一步');
  // The password is asked for when a first authenticator is linked. A change would ask for a code
  // of the old one instead.
  await expect.element(page.getByRole('dialog').getByLabelText('登录密码')).toBeVisible();
});

test('shows the same key while it is being linked, and no key once it is linked', async () => {
  await signInTo(exchange);
  await openApp('/googleVerification');
  void push('/googleVerificationBindUpdate');
  await expect.element(key).toBeVisible();
  const first = key.element().getAttribute('aria-label') ?? '';
  const responses = [{ path: '/spot/api/user/google_verify', code: '0', data: {} }];
  await exchange.beginScenario('default', { responses });
  // The request stays unanswered until respond() is called, which keeps the action pending while
  // the page is closed and opened again.
  const respond = holdResponse('google_verify');
  await tap('下一步');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByLabelText('登录密码').fill('Tembix2026!');
  await sheet.getByRole('textbox').last().fill('123456');
  await sheet.getByRole('button', { name: '确认' }).click();
  await expect.element(page.getByText(/^正在确认：/)).toBeVisible();
  await sheet.getByRole('button', { name: '关闭' }).click();
  await leaveLoadingDialog();
  await expect.element(key).not.toBeInTheDocument();

  // No new key is requested while the action is pending, so this visit depends on the stored one.
  // If closing the page had deleted it, an error would appear instead of a key.
  void push('/googleVerificationBindUpdate');
  await expect.element(key).toHaveAttribute('aria-label', first);
  // Switched before the response is released, so that data loaded after the success already
  // describes an account with an authenticator.
  await exchange.beginScenario('authenticator');
  respond();
  await expect.element(page.getByText('Google验证器已绑定', { exact: true })).toBeVisible();
  await expect.element(key).not.toBeInTheDocument();
});

test('creates another key after the user has read that the outcome of a change is unknown', async () => {
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
  await openApp('/googleVerification');
  void push('/googleVerificationBindUpdate', { isChange: true });
  await expect.element(key).toBeVisible();
  const first = key.element().getAttribute('aria-label');
  // Kept before the spy replaces it; otherwise the mock would call itself for all other requests.
  const { fetch } = window;
  // Only the request that changes the authenticator fails. Without a response the app can't tell
  // whether the exchange has carried it out.
  vi.spyOn(window, 'fetch').mockImplementation((input, init) =>
    `${input}`.includes('reset_google_verify')
      ? Promise.reject(new Error('Connection lost'))
      : fetch(input, init),
  );
  await tap('下一步');
  await page.getByRole('textbox', { name: '新Google验证器' }).fill('123456');
  await page.getByRole('textbox', { name: '旧Google验证器' }).fill('123456');
  await tap('提交');
  await tap('点击完成验证');
  // Confirms the message about the unknown outcome. After that the old key must not be offered
  // again.
  await tap('知道了');
  await expect
    .element(page.getByRole('textbox', { name: '新Google验证器' }))
    .not.toBeInTheDocument();
  void push('/googleVerificationBindUpdate', { isChange: true });
  await expect.element(key).toBeVisible();
  expect(key.element().getAttribute('aria-label')).not.toBe(first);
});

test('discards the key when the unknown outcome is shown only after a restart', async () => {
  await signInTo(exchange);
  const session = currentSession();
  const newKey = { googleKey: 'ABC', googleImg: '', googleUser: '' };
  storeAuthenticatorKey(session, newKey, { isChange: true });
  const { unknownText } = newAuthenticatorLookUp({ uid: session.uid });
  // The call matters for more than its text: once unknownText has been asked for, the key is no
  // longer stored.
  expect(unknownText?.()).toContain('验证器');
  expect(storedAuthenticatorKey(session, { isChange: true })).toBeNull();
});

test('shows the same key on every visit while a change is pending, and another one afterwards', async () => {
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
  await openApp('/googleVerification');
  const visit = async () => {
    void push('/googleVerificationBindUpdate', { isChange: true });
    await expect.element(key).toBeVisible();
    return key.element().getAttribute('aria-label');
  };
  // Waits until the button is gone, so that the next visit can't read the label of the page being
  // closed.
  const leave = async () => {
    pop();
    await expect.element(key).not.toBeInTheDocument();
  };
  const first = await visit();
  const responses = [{ path: '/spot/api/user/reset_google_verify', code: '0', data: {} }];
  await exchange.beginScenario('default', { responses });
  const respond = holdResponse('reset_google_verify');
  await tap('下一步');
  await page.getByRole('textbox', { name: '新Google验证器' }).fill('123456');
  await page.getByRole('textbox', { name: '旧Google验证器' }).fill('123456');
  await tap('提交');
  await tap('点击完成验证');
  await leaveLoadingDialog();
  await leave();

  // Visited twice, because closing the page must not delete the key while the change is pending,
  // however often that happens.
  expect(await visit()).toBe(first);
  await leave();
  expect(await visit()).toBe(first);
  respond();
  await expect.poll(() => toastStore.getState().toast?.text).toMatch(/^修改Google验证器.*修改成功/);
  // The success doesn't replace the key on a page that is still open. Only the visit after leaving
  // it gets another one.
  expect(key.element().getAttribute('aria-label')).toBe(first);
  await leave();
  expect(await visit()).not.toBe(first);
});

test('shows no key after a reload if an authenticator is linked by then', async () => {
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
  // Opening the app directly on this page stands for a reload. The account has an authenticator by
  // then, so the page says so and shows no key.
  await openApp('/googleVerificationBindUpdate');
  await expect.element(page.getByText('Google验证器已绑定', { exact: true })).toBeVisible();
  await expect.element(key).not.toBeInTheDocument();
});
