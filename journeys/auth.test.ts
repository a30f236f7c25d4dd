/*
 * Drives sign-in, password reset, registration and Google or Telegram linking through the pages,
 * while the test reads and changes the simulated exchange behind them. `openPhone` returns the
 * page together with that exchange, so a test can pick up an emailed code from `exchange.codes`,
 * age it, or force a failing response. The small helpers cover one form step each and are chained
 * in the order of the pages: account, password with captcha, then code. They mostly end with a
 * tap, so the caller waits for the text or path that proves the step worked. Faults are set up
 * right before the request they should hit, so that earlier steps run normally.
 */
import type { Page } from 'playwright-core';
import { expect, inject, test, vi } from 'vitest';
import type { Exchange } from '../sandbox/Exchange';
import { openPhone } from './support/openPhone';
import { button, waitForPath } from './support/pageElements';

const EMAIL = 'demo@tembix.test';
const PASSWORD = 'Tembix2026!';
/**
 * In milliseconds: 10 × 60 × 1000. The first test moves a code's send time back by this much to
 * make the code expire, and later adds the same amount again.
 */
const TEN_MINUTES = 600_000;

const waitForHeading = (page: Page, name: string) => page.getByRole('heading', { name }).waitFor();

/** Finds a field on the top page. Pages below have fields with the same placeholder. */
const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).last();
/**
 * Takes the last match for the same reason as `field`: a page further down can hold a button with
 * the same name.
 */
const buttonOnTop = (page: Page, name: string) => button(page, name).last();

/**
 * Returns right after the tap. The next `fill` waits for its field by itself, so callers need
 * `waitForPath` only if the path matters to them.
 */
async function enterAccount(page: Page, email: string) {
  await field(page, '请输入邮箱').fill(email);
  await buttonOnTop(page, '下一步').tap();
}

/**
 * Includes the captcha, which appears only after the sign-in button is tapped. A test without a
 * visible captcha can't use this helper, because the last tap would wait for a button that never
 * comes.
 */
async function enterPassword(page: Page, password: string) {
  await field(page, '请输入密码').fill(password);
  await buttonOnTop(page, '登录').tap();
  await button(page, '点击完成验证').tap();
}

/** Returns the newest code that was sent to an email address or phone number. */
const waitForCode = ({ codes }: Exchange, to: string) =>
  vi.waitFor(() => {
    // Searches from the end, so if several codes went to the same recipient, the last one in the
    // list wins.
    const sentCode = codes.validCodes().findLast((code) => code.to === to);
    // `vi.waitFor` runs the callback again after an error, so throwing means "not sent yet". The
    // message only surfaces when the wait times out.
    if (!sentCode) throw new Error(`No code for ${to}`);
    return sentCode.code;
  });

/**
 * The result differs from the real code in every case: '123456' gives '000000', and '000000'
 * itself gives '111111'.
 */
const wrongCodeFor = (code: string) => (code === '000000' ? '111111' : '000000');

/**
 * Empties the field before filling it, so that typing the same code a second time still changes
 * the field. The first test depends on this when it repeats a code that had expired. `fill`
 * accepts a single match only, so just one textbox on the page may have 验证码 in its name.
 */
async function typeCode(page: Page, code: string) {
  const cells = page.getByRole('textbox', { name: /验证码/ });
  await cells.fill('');
  await cells.fill(code);
}

/** Chooses an account in the popup window of Google or Telegram. */
async function continueAs(page: Page, buttonName: string, name: string) {
  // The wait has to start before the tap and must not be awaited yet. If it started afterwards,
  // the popup could open unnoticed and the test would hang.
  const popup = page.waitForEvent('popup');
  await buttonOnTop(page, buttonName).tap();
  await (await popup).getByText(`Continue as ${name}`).click();
}

test('signs a user in with password and emailed code, and lets them correct wrong ones', async () => {
  const { page, exchange } = await openPhone('/login');
  await enterAccount(page, EMAIL);
  await waitForPath(page, '/authLoginPasswordScreen');
  // A reload on the password page leads back to the first step, so the email address has to be
  // entered again.
  await page.reload();
  await waitForPath(page, '/login');
  await enterAccount(page, EMAIL);
  await enterPassword(page, 'Wrong2026');
  // The first of five attempts is used up, which leaves 4.
  await page.getByText('账号或密码错误，还可尝试 4 次').waitFor();
  await enterPassword(page, PASSWORD);
  const code = await waitForCode(exchange, EMAIL);
  await typeCode(page, wrongCodeFor(code));
  await page.getByText('验证码错误').waitFor();
  // Keeps the entry itself, not a copy of its code, so that its send time can be changed now and
  // put back further down.
  const [sentCode] = exchange.codes.validCodes();
  if (sentCode) sentCode.sentAt -= TEN_MINUTES;
  await typeCode(page, code);
  await page.getByText('验证码已过期，请重新获取').waitFor();
  // With the original send time restored, the same code is valid again and signs the user in. No
  // new code is requested.
  if (sentCode) sentCode.sentAt += TEN_MINUTES;
  await typeCode(page, code);
  await page.getByText('登录成功').waitFor();
  await waitForPath(page, '/main');

  // The device must have stored the verifier for the login password, even if the page is closed
  // right after the sign-in.
  await page.goto('/securityAppLock');
  await page.getByLabel('手势密码').tap();
  await field(page, '请输入登录密码').waitFor();

  // Signed-in users open the sign-in page to add another account, so the field must be empty.
  await page.goto('/login');
  expect(await field(page, '请输入邮箱').inputValue()).toBe('');
});

test("doesn't ask for an accepted code again when the user's data can't be loaded", async () => {
  const { page, exchange } = await openPhone('/login');
  await enterAccount(page, EMAIL);
  await enterPassword(page, PASSWORD);
  const code = await waitForCode(exchange, EMAIL);
  const path = '/spot/api/common/user_info';
  // With `times: 1`, only the first request for the user's data fails, with an HTML page instead
  // of JSON. The retry below gets the normal answer. This is set before the code is typed because
  // accepting the code triggers that request.
  exchange.conditions.forcedResponses = [
    { path, times: 1, status: 502, code: '', msg: '', data: null, html: '<h1>Bad Gateway</h1>' },
  ];
  await typeCode(page, code);
  await page.getByText('验证已通过，但账户信息未能加载').waitFor();
  // There is no second `typeCode` after this tap. Arriving at the main page therefore shows that
  // the accepted code still counts.
  await button(page, '重试').tap();
  await page.getByText('登录成功').waitFor();
  await waitForPath(page, '/main');
});

test('signs the user in without another code when the response to the sign-in is lost', async () => {
  const { page, exchange, beginScenario } = await openPhone('/login');
  await enterAccount(page, EMAIL);
  await enterPassword(page, PASSWORD);
  const code = await waitForCode(exchange, EMAIL);
  // Begins only after the password step and names the confirming request alone, so the loss hits
  // the answer to the code. The code is typed once, and the sign-in must still finish.
  beginScenario('lost answers', { path: '/spot/api/auth/v2/user/confirm_login' });
  await typeCode(page, code);
  await page.getByText('登录成功').waitFor();
  await waitForPath(page, '/main');
});

test('locks the account after five wrong passwords, and unlocks it with a new password', async () => {
  const { page, exchange } = await openPhone('/login');
  await enterAccount(page, EMAIL);
  // Waiting for each number makes sure that an attempt was counted before the next one starts. The
  // first wrong password leaves 4, the fourth leaves 1.
  for (const remaining of [4, 3, 2, 1]) {
    await enterPassword(page, 'Wrong2026');
    await page.getByText(`还可尝试 ${remaining} 次`).waitFor();
  }
  // The fifth attempt shows the lock message instead of a remaining number, so it stands outside
  // the loop.
  await enterPassword(page, 'Wrong2026');
  await page.getByText(/密码错误次数过多/).waitFor();

  await button(page, '忘记密码').tap();
  // The address typed on the sign-in page must be carried over to the password reset.
  expect(await field(page, '请输入邮箱').inputValue()).toBe(EMAIL);
  await buttonOnTop(page, '下一步').tap();
  await button(page, '点击完成验证').tap();
  await typeCode(page, await waitForCode(exchange, EMAIL));
  await field(page, '输入您的密码').fill('Better2026');
  // Differs in the last digit on purpose. After the complaint only this second field is filled
  // again, so the first one must have kept its text.
  await field(page, '确认密码').fill('Better2027');
  await buttonOnTop(page, '确认').tap();
  await page.getByText('两次密码输入不一致').waitFor();
  await field(page, '确认密码').fill('Better2026');
  await buttonOnTop(page, '确认').tap();
  await page.getByText('修改成功!').waitFor();
  await waitForPath(page, '/login');

  await enterAccount(page, EMAIL);
  await enterPassword(page, 'Better2026');
  // The request for an emailed code is proof enough that the lock is gone and the new password
  // works, so the test stops before typing the code.
  await page.getByRole('textbox', { name: /邮箱验证码/ }).waitFor();
});

test("asks for the authenticator's code after an invisible captcha", async () => {
  const { page, beginScenario } = await openPhone('/login', {
    scenario: 'authenticator',
  });
  // The page was already open when this scenario began, so it is reloaded before the sign-in.
  beginScenario('captcha', { type: '3' });
  await page.reload();
  await enterAccount(page, EMAIL);
  // Fills in the password directly instead of calling `enterPassword`, which would wait for a
  // captcha button that an invisible captcha doesn't show.
  await field(page, '请输入密码').fill(PASSWORD);
  await buttonOnTop(page, '登录').tap();
  await page.getByText('2FA验证码').waitFor();
});

test('registers a new user by phone number, and lets them go back to correct it', async () => {
  const { page, exchange } = await openPhone('/login');
  await button(page, '注册').tap();
  await waitForHeading(page, '注册 Tembix');
  await page.getByRole('tab', { name: '手机号码' }).last().tap();
  await button(page, '+86').tap();
  await page.getByPlaceholder('搜索').fill('+852');
  await page.getByRole('button', { name: '+852' }).tap();
  await field(page, '请输入手机号').fill('51234567');
  await field(page, '输入您的密码').fill('Secret2026');
  await page.getByRole('checkbox').check();
  await buttonOnTop(page, '注册').tap();
  await button(page, '点击完成验证').tap();
  await page.getByText('+852 51234567', { exact: true }).waitFor();

  // Only the number is typed again after going back. The password and the ticked checkbox must
  // have survived for the registration to go through.
  await buttonOnTop(page, '返回').tap();
  await field(page, '请输入手机号').fill('51234568');
  await buttonOnTop(page, '注册').tap();
  await button(page, '点击完成验证').tap();
  // The recipient is the country code and number joined by a space. Asking for the corrected
  // number makes sure that the code didn't go to the first one.
  await typeCode(page, await waitForCode(exchange, '+852 51234568'));
  await button(page, '进入 TEMBIX').tap();
  await waitForPath(page, '/main');
  const account = exchange.accounts.findByMobile({ countryCode: '+852', number: '51234568' });
  expect(account).not.toBeNull();
});

test('leads a user who already has an account from the registration to the sign-in page', async () => {
  const { page } = await openPhone('/login');
  await button(page, '注册').tap();
  await waitForHeading(page, '注册 Tembix');
  await field(page, '请输入邮箱').fill(EMAIL);
  // Nothing is submitted here: filling in the two fields is enough to bring up the dialog about
  // the existing account.
  await field(page, '输入您的密码').fill('Secret2026');
  await page.getByText('账户已存在，请登录后继续').waitFor();
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).tap();
  await waitForPath(page, '/login');
  expect(await field(page, '请输入邮箱').inputValue()).toBe(EMAIL);
});

/** Links a Google account to an existing one, up to the request for the emailed code. */
async function startLinking(page: Page) {
  await continueAs(page, 'Google', 'Lin');
  await button(page, '绑定已有账号').tap();
  await waitForHeading(page, '请输入您的账号');
  await field(page, '请输入邮箱').fill(EMAIL);
  await field(page, '输入您的密码').fill(PASSWORD);
  await buttonOnTop(page, '下一步').tap();
  await button(page, '点击完成验证').tap();
}

test('links a Google account, and signs the user in with it on another phone', async () => {
  const { page, exchange, openAnother } = await openPhone('/login');
  await startLinking(page);
  await typeCode(page, await waitForCode(exchange, EMAIL));
  await page.getByText('登录成功').waitFor();

  const { page: other } = await openAnother('/login');
  // The second phone shares the exchange but has never signed in. Choosing the Google account must
  // be enough there, without a password or code.
  await continueAs(other, 'Google', 'Lin');
  await other.getByText('登录成功').waitFor();
  await waitForPath(other, '/main');
});

test('signs the user in with Google after the response to linking the account was lost', async () => {
  const { page, exchange, beginScenario } = await openPhone('/login');
  await startLinking(page);
  const code = await waitForCode(exchange, EMAIL);
  // The link must exist on the exchange even though its answer never arrives. The user lands on
  // the sign-in page, and the next Google sign-in succeeds without going through the linking form
  // again.
  beginScenario('lost answers', { path: '/spot/api/user/third/bind' });
  await typeCode(page, code);
  await waitForPath(page, '/login');
  await continueAs(page, 'Google', 'Lin');
  await page.getByText('登录成功').waitFor();
});

// Runs only if the test setup provides a true `isInShell`; otherwise Vitest skips it.
test.runIf(inject('isInShell'))(
  'deletes the cookies of the Telegram sign-in, and no others',
  async () => {
    const { page } = await openPhone('/login');
    const app = new URL(page.url()).origin;
    const telegram = app.replace('//', '//api.');
    // Both cookies have the same name and value, so only their host can decide which one is
    // deleted.
    const cookieAt = (url: string) => ({ name: 'user', value: 'last', url });
    await page.context().addCookies([cookieAt(app), cookieAt(telegram)]);
    await button(page, 'Telegram').tap();
    await button(page, '清除登录数据').tap();
    await page.getByText('登录数据已完全清除').waitFor();
    // Asks for the cookies of both addresses, so a leftover on the subdomain would show up as a
    // second domain and fail the comparison.
    const cookies = await page.context().cookies([app, telegram]);
    expect(cookies.map(({ domain }) => domain)).toEqual(['localhost']);
  },
);

test('registers a Telegram user, who has to add an email address', async () => {
  const { page, exchange } = await openPhone('/login');
  await button(page, 'Telegram').tap();
  await waitForHeading(page, '使用 Telegram 快捷登录');
  // The popup opens from the button on this in-between page, not from the Telegram button, so that
  // button's name is passed.
  await continueAs(page, '下一步', 'Maya');
  await button(page, '创建账户').tap();
  await waitForHeading(page, '添加邮箱地址');
  await field(page, '请输入邮箱').fill('maya@tembix.test');
  await field(page, '输入您的密码').fill('Secret2026');
  await buttonOnTop(page, '注册').tap();
  await button(page, '点击完成验证').tap();
  await typeCode(page, await waitForCode(exchange, 'maya@tembix.test'));
  await waitForPath(page, '/main');
  expect(exchange.accounts.findByEmail('maya@tembix.test')).not.toBeNull();
});
