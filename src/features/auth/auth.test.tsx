/*
 * Drives sign-in, registration, account linking and password reset through the whole app in a
 * browser. Each test opens a path, acts on the page through its visible Chinese labels, and checks
 * the path, the session or the messages. The tests steer timing through `exchange`, which is
 * opened anew before each of them: `beginScenario` changes how it answers, and `holdResponse`
 * keeps an answer back until the function it returned is called. `beginRegistration` takes the two
 * tests about verification codes up to the point where a code has been sent.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { openPageUrl, pop, push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import {
  addAccount,
  currentSession,
  lastAccount,
  type SignedInSession,
  signOutLocally,
} from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { toastStore } from '@/ui-kit/Toast/showToast';

beforeAll(() => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
});
/**
 * Assigned before each test and also read by `beginRegistration`, so it must only be used while a
 * test runs.
 */
let exchange: Awaited<ReturnType<typeof openExchange>>;
beforeEach(async () => {
  exchange = await openExchange();
});

/**
 * A function rather than a value, because `expect.poll` has to read the path again on each
 * attempt.
 */
const path = () => location.pathname;

test('closes the sign-in page together with a registration that it opened automatically', async () => {
  const screen = await openApp('/settings');
  void push('/login', { autoOpenRegister: true });
  await expect.element(screen.getByRole('heading', { name: '注册 Tembix' })).toBeVisible();
  // The sign-in page below can have a back button too, so `last()` picks the one that comes latest
  // in the document. This single press must lead to /settings, without a stop at /login.
  await screen.getByRole('button', { name: '返回' }).last().click();
  await expect.poll(path).toBe('/settings');
});

test('shows an empty sign-in form when the user adds another account', async () => {
  await signInTo(exchange);
  // Gives the form an address that it could fill in, without which the empty field below would
  // prove nothing.
  lastAccount.set({ accountType: 'email', email: 'demo@tembix.test', mobile: '', countryCode: '' });
  const screen = await openApp('/switchAccount');
  // Not awaited yet: the promise is only awaited after `pop()`, as the form has to be open in
  // between.
  const adding = addAccount();
  await expect.element(screen.getByPlaceholder('请输入邮箱')).toHaveValue('');
  // Leaving the form restores the previous account. Sign out, because the exchange of the next test
  // would reject its session and open the sign-in page.
  pop();
  // The previous account has to be back before the next line reads the session, which it treats as
  // signed in.
  await adding;
  await signOutLocally(currentSession() as SignedInSession);
});

test('tells users that they have no account before they type a password, and fills in their email address on the registration page', async () => {
  const screen = await openApp('/login');
  await screen.getByPlaceholder('请输入邮箱').fill('newcomer@tembix.test');
  await screen.getByRole('button', { name: '下一步' }).click();
  await expect.element(screen.getByText('账号还未注册')).toBeVisible();
  // The notice appears on the sign-in page itself; only the button below leads to the
  // registration.
  expect(path()).toBe('/login');
  await screen.getByRole('button', { name: '立即注册' }).click();
  await expect.poll(path).toBe('/authRegisterScreen');
  await expect
    .element(screen.getByPlaceholder('请输入邮箱').last())
    .toHaveValue('newcomer@tembix.test');
  await expect.element(screen.getByRole('heading', { name: '注册 Tembix' })).toBeVisible();
  // The registration uses the dial code of the user's location, not the default of the sign-in
  // page.
  await screen.getByRole('tab', { name: '手机号' }).last().click();
  await expect.element(screen.getByRole('button', { name: '+86' })).toBeVisible();
});

test('keeps the dial code of an unregistered phone number on the registration page', async () => {
  const screen = await openApp('/login');
  await screen.getByRole('tab', { name: '手机号' }).click();
  await screen.getByPlaceholder('请输入手机号').fill('2025550199');
  await screen.getByRole('button', { name: '下一步' }).click();
  await screen.getByRole('button', { name: '立即注册' }).click();
  await expect.poll(path).toBe('/authRegisterScreen');
  // Without `exact`, "+1" would also match longer dial codes that contain it.
  await expect
    .element(screen.getByRole('button', { name: '+1', exact: true }).last())
    .toBeVisible();
});

test('keeps the dial code when the user switches between email and phone while linking an account', async () => {
  const screen = await openApp('/main');
  void push('/authLoginThirdScreen', { pendingToken: 'p', thirdAuthType: 'google' });
  await screen.getByRole('tab', { name: '手机号' }).click();
  // Chooses a code other than the preset +1. If switching tabs reset the field, it would show +1
  // again and the last check would fail.
  await screen.getByRole('button', { name: '+1', exact: true }).click();
  await page.getByRole('dialog').getByText('+960').click();
  await screen.getByRole('tab', { name: '邮箱' }).click();
  await screen.getByRole('tab', { name: '手机号' }).click();
  await expect.element(screen.getByRole('button', { name: '+960' })).toBeVisible();
});

test('lets the user sign in even if the exchange reports the account as unregistered', async () => {
  // Hides the `path` function of this file within the test; here it is the URL whose response is
  // replaced.
  const path = '/spot/api/user/checkEmailIsExist';
  await exchange.beginScenario('default', { responses: [{ path, code: '10000', data: {} }] });
  const screen = await openApp('/login');
  const next = screen.getByRole('button', { name: '下一步' });
  await screen.getByPlaceholder('请输入邮箱').fill('newcomer@tembix.test');
  // Moves the focus out of the email field, so that the next lines can show that leaving it brings
  // up no notice.
  await userEvent.tab();
  await expect.element(next).toBeEnabled();
  // `elements()` looks just once, so this comes after the wait for the enabled button.
  expect(screen.getByText('账号还未注册').elements()).toEqual([]);
  await next.click();
  await expect.element(screen.getByText('账号还未注册')).toBeVisible();
  // The first press only showed the notice; a second one with the same address goes on to the
  // password.
  await next.click();
  await expect.element(screen.getByPlaceholder('请输入密码')).toBeVisible();
});

/** Registers up to the verification code, and returns the code that the exchange has sent. */
async function beginRegistration() {
  const email = 'newcomer@tembix.test';
  const screen = await openApp('/authRegisterScreen');
  await screen.getByPlaceholder('请输入邮箱').fill(email);
  await screen.getByPlaceholder('输入您的密码').fill('Secret2026');
  await screen.getByRole('checkbox').click();
  await screen.getByRole('button', { name: '注册', exact: true }).click();
  await page.getByRole('button', { name: '点击完成验证' }).click();
  // Undefined until a code for this address has been sent, which is what the poll below waits for.
  const code = async () => (await exchange.sentCodes()).find(({ to }) => to === email)?.code;
  await expect.poll(code).toBeDefined();
  return {
    screen,
    field: screen.getByRole('textbox', { name: /验证码/ }),
    code: (await code()) ?? '',
  };
}

// The first entry of each row completes the test's title, and the second is the end of the URL of
// the request during which the user leaves.
test.each([
  ['the account is being created', 'reg_email_confirm'],
  ['its user is being loaded', 'user_info'],
])(
  'reports the new account and stays on the current page if the user has left while %s',
  async (_, path) => {
    const { screen, field, code } = await beginRegistration();
    await field.fill(code);
    // Starts only now, so that the steps up to the code run at normal speed. The delay leaves time
    // to change the page before the response arrives.
    await exchange.beginScenario('slow network', { milliseconds: 4000 });
    // The spy has no implementation of its own, so requests still go out and are merely recorded.
    const fetchSpy = vi.spyOn(globalThis, 'fetch');
    await screen.getByRole('button', { name: '进入 TEMBIX' }).click();
    await expect.element(screen.getByText('正在确认：注册账号')).toBeVisible();
    const wasRequested = () => fetchSpy.mock.calls.some(([url]) => String(url).endsWith(path));
    // Leaving before this request has started would test an earlier moment than the title names.
    await expect.poll(wasRequested).toBe(true);
    void push('/settings');
    await expect.element(screen.getByText('账号已注册，请登录')).toBeVisible();
    expect(location.pathname).toBe('/settings');
    // The account exists, but a user who has left must not be signed in behind their back, hence
    // the message that asks them to sign in.
    expect(currentSession().user).toBeNull();
  },
);

test('names the account in the error about a wrong code if the user has gone back to the form', async () => {
  const { screen, field } = await beginRegistration();
  await expect.element(screen.getByText('发送成功')).toBeVisible();
  await field.fill('000000');
  // Keeps the confirmation undecided while the user goes back to the form. It must be in place
  // before the button is pressed.
  const respond = holdResponse('checkEmailIsExist');
  await screen.getByRole('button', { name: '进入 TEMBIX' }).click();
  await expect.element(screen.getByText('正在确认：注册账号')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  await expect.element(screen.getByPlaceholder('输入您的密码')).toBeVisible();
  respond();
  // The code sheet is gone by now, so the message itself has to say which account it is about.
  const message = screen.getByText('注册账号 newcomer@tembix.test：验证码错误');
  await expect.element(message).toBeVisible();
});

test('unlocks the form when the user closes the code sheet of a slow sign-in, and ignores the late response', async () => {
  const screen = await openApp('/login');
  await screen.getByPlaceholder('请输入邮箱').fill('demo@tembix.test');
  await screen.getByRole('button', { name: '下一步' }).click();
  const password = screen.getByPlaceholder('请输入密码');
  await password.fill('Tembix2026!');
  await screen.getByRole('button', { name: '登录', exact: true }).click();
  await page.getByRole('button', { name: '点击完成验证' }).click();
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await expect.element(sheet).toBeVisible();
  // Takes the latest code, whichever address it went to.
  const code = async () => (await exchange.sentCodes()).at(-1)?.code;
  await expect.poll(code).toBeDefined();
  // Set up before the code is filled in, because no button is pressed afterwards to send it.
  const respond = holdResponse('confirm_login');
  await sheet.getByRole('textbox').fill((await code()) ?? '');
  // Waits until the sign-in counts as late, and only then closes the sheet.
  await new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS));
  await sheet.getByRole('button', { name: '关闭' }).click();
  await expect.element(sheet).not.toBeInTheDocument();
  // `fill` waits for an editable field, so the short timeout makes the test fail quickly if the
  // form is still locked.
  await password.fill('Other2026!', { timeout: 500 });
  respond();
  // A missing effect cannot be polled for, so the late response gets a fixed time to sign the user
  // in wrongly before the check.
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(currentSession().user).toBeNull();
});

test('registers a corrected email address even if the check of the previous one finds an existing account', async () => {
  const screen = await openApp('/authRegisterScreen');
  const emailField = screen.getByPlaceholder('请输入邮箱');
  await screen.getByPlaceholder('输入您的密码').fill('Secret2026');
  await screen.getByRole('checkbox').click();
  await exchange.beginScenario('slow network', { milliseconds: 1500 });
  await emailField.fill('demo@tembix.test');
  // Leaving the field starts the check of the first address. Its answer takes about 1.5 seconds,
  // by which time the field holds the second address.
  await userEvent.tab();
  await emailField.fill('newcomer@tembix.test');
  await screen.getByRole('button', { name: '注册', exact: true }).click();
  await expect.element(page.getByRole('button', { name: '点击完成验证' })).toBeVisible();
});

test('does not show the captcha if the user leaves while the email address is being checked', async () => {
  const screen = await openApp('/settings');
  void push('/authRegisterScreen');
  await screen.getByPlaceholder('请输入邮箱').fill('newcomer@tembix.test');
  await screen.getByPlaceholder('输入您的密码').fill('Secret2026');
  await screen.getByRole('checkbox').click();
  const respond = holdResponse('checkEmailIsExist');
  await screen.getByRole('button', { name: '注册', exact: true }).click();
  pop();
  await expect.poll(path).toBe('/settings');
  respond();
  // Gives the captcha time to appear; checking at once would pass even if it came up a moment
  // later.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(page.getByRole('button', { name: '点击完成验证' }).query()).toBeNull();
});

test('accepts an email address from Google that the form itself would reject', async () => {
  const screen = await openApp('/main');
  // The address arrives with the identity and is never typed, so the form's own check of addresses
  // must not keep the button disabled.
  const identity = { pendingToken: 'p', thirdAuthType: 'google', email: 'mé+x@mail.com' } as const;
  void push('/authEmailRegisterThirdScreen', identity);
  await screen.getByPlaceholder('输入您的密码').fill('Secret2026');
  await expect.element(screen.getByRole('button', { name: '注册', exact: true })).toBeEnabled();
});

test('offers to sign in on a registration page that was opened by a link, even on a slow connection', async () => {
  // The dial code of the user's location arrives while the email address is checked.
  await exchange.beginScenario('slow network', { milliseconds: 1500 });
  const screen = await openApp('/authRegisterScreen');
  await screen.getByPlaceholder('请输入邮箱').fill('demo@tembix.test');
  // Moves the focus out of the email field, which starts the check.
  await screen.getByPlaceholder('输入您的密码').click();
  await expect.element(screen.getByText('账号已存在，请登录')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).click();
  await expect.poll(path).toBe('/login');
  await expect
    .element(screen.getByPlaceholder('请输入邮箱').last())
    .toHaveValue('demo@tembix.test');
});

test('returns to the open sign-in page and fills in the email address if it is already registered', async () => {
  const screen = await openApp('/login');
  // Opens the registration as a link would, on top of the sign-in page.
  openPageUrl('/authRegisterScreen');
  await expect.element(screen.getByRole('heading', { name: '注册 Tembix' })).toBeVisible();
  await screen.getByPlaceholder('请输入邮箱').last().fill('demo@tembix.test');
  await screen.getByPlaceholder('输入您的密码').click();
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).click();
  await expect.poll(path).toBe('/login');
  // Without `last()` the locator must match a single field, so this also fails if a second sign-in
  // page was opened on top of the first.
  await expect.element(screen.getByPlaceholder('请输入邮箱')).toHaveValue('demo@tembix.test');
});

test('removes the space that a phone keyboard adds to a new password', async () => {
  const screen = await openApp('/authRegisterScreen');
  const password = screen.getByPlaceholder('输入您的密码');
  await password.fill('Secret2026 ');
  await expect.element(password).toHaveValue('Secret2026');
});

test('shows an input error once the user stops typing, and hides it as soon as the input is valid', async () => {
  const screen = await openApp('/login');
  const field = screen.getByPlaceholder('请输入邮箱');
  const next = screen.getByRole('button', { name: '下一步' });
  const error = screen.getByText('请输入有效的邮箱地址');
  await field.fill('王@tembix.test');
  // Looks once, right after the input, when the error must not be there yet; the next line waits
  // for it.
  expect(error.query()).toBeNull();
  await expect.element(error).toBeVisible();
  await expect.element(next).toBeDisabled();
  await field.fill('wang@tembix.test');
  await expect.element(field).toHaveAttribute('aria-invalid', 'false');
  await expect.element(next).toBeEnabled();
});

test('resets the password of one account while the reset of another is pending', async () => {
  const path = '/spot/api/user/reset_password_step_three';
  // Two successful answers, one for each reset.
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data: {}, times: 2 }] });
  const screen = await openApp('/login');
  const reset = async (account: string) => {
    void push('/resetNewPassword', { token: account, account });
    await screen.getByRole('textbox', { name: '登录密码' }).fill('Another2026');
    await screen.getByRole('textbox', { name: '确认密码' }).fill('Another2026');
    await screen.getByRole('button', { name: '确认' }).click();
  };
  // Both resets call the same URL, so the held one is picked by its address. `reset` also passes
  // the account as the token, which makes the two requests differ.
  const respond = holdResponse('mine@tembix.test');
  await reset('mine@tembix.test');
  await expect.element(screen.getByText(/^正在确认：.*mine@tembix.test/)).toBeVisible();
  await screen.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  await reset('ours@tembix.test');
  // The second reset finishes while the first is still held, and its message needs no account
  // name.
  await expect.poll(() => toastStore.getState().toast?.text).toBe('修改成功!');
  respond();
  // The user has left the page of this reset, so its message has to name the account.
  await expect.poll(() => toastStore.getState().toast?.text).toMatch(/mine@tembix.test.*修改成功/);
});
