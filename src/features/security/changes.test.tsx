import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import type { AccountTotals } from '@/data/assets/accounts';
import { anyTime } from '@/data/sending/testing/anyTime';
import { push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { secureStore } from '@/platform/secureStorage';
import { kvStore, writeStored } from '@/platform/storage';
import {
  canCheckLoginPassword,
  checkLoginPassword,
  currentSession,
  lastAccount,
  makePasswordVerifier,
  savedAccounts,
  storePasswordVerifier,
} from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { LATE_AFTER_MS, pageBlocks } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';
import { endResendPauses } from '@/views/security/verification';
import { changeSecuritySetting } from './changes/changeSecuritySetting';
import { protectionLookUp } from './changes/protection.lookUp';
import { hasReceivedMoney } from './deletion/newMoneyCheck';
import { accountLinkLookUp } from './linked/accountLink.lookUp';
import { quickWithdrawalLookUp } from './quick/quickWithdrawal.lookUp';

const OLD_PASSWORD = 'Tembix2026!';
const NEW_PASSWORD = 'Another2026';
const NEW_EMAIL = 'new.address@tembix.test';

let exchange: Awaited<ReturnType<typeof openExchange>>;

const field = (name: string | RegExp) => page.getByRole('textbox', { name });
const tap = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
const toast = () => toastStore.getState().toast?.text;

async function codeSentTo(to: string | RegExp): Promise<string> {
  const lastCode = async () =>
    (await exchange.sentCodes()).findLast((code) => code.to.match(to))?.code;
  await expect.poll(lastCode).toBeDefined();
  return (await lastCode()) ?? '';
}

const requestsTo = (path: string) =>
  performance.getEntriesByType('resource').filter(({ name }) => name.endsWith(path)).length;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  performance.clearResourceTimings();
  endResendPauses();
  exchange = await openExchange();
});

/**
 * Submits a new email address with a wrong code. The response is held back until the returned
 * function is called.
 */
async function mistypeNewEmail() {
  await signInTo(exchange);
  await openApp('/securityHome');
  void push('/emailVerificationUpdate');
  await page.getByPlaceholder('请输入新邮箱').fill(NEW_EMAIL);
  await page.getByRole('button', { name: '发送验证码' }).first().click();
  await field(/^新邮箱验证码/).fill(await codeSentTo(NEW_EMAIL));
  await page.getByRole('button', { name: '发送验证码' }).last().click();
  await field(/^原邮箱验证码/).fill('000000');
  const respond = holdResponse('email_update');
  await tap('提交');
  await expect.element(page.getByText(/^正在确认：/)).toBeVisible();
  return respond;
}

/** The loading dialog can be left after three seconds. */
const leaveLoadingDialog = () =>
  page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();

test('names the change when it is refused after the user has left the page', async () => {
  const respond = await mistypeNewEmail();
  await leaveLoadingDialog();
  await expect.element(page.getByText('安全等级')).toBeVisible();
  respond();
  const dialog = page.getByRole('dialog', { name: `修改邮箱（${NEW_EMAIL}）` });
  await expect.element(dialog).toHaveTextContent('验证码错误');
});

test('checks whether a change went through if the response is missing, instead of sending it again', async () => {
  const respond = await mistypeNewEmail();
  respond();
  await expect.element(page.getByRole('alert').getByText('验证码错误')).toBeVisible();

  await exchange.beginScenario('lost answers', { path: '/spot/api/user/email_update' });
  await field(/^原邮箱验证码/).fill(await codeSentTo('demo@tembix.test'));
  await avoidDoubleTap();
  await tap('提交');
  await expect.poll(toast).toBe(`修改邮箱（${NEW_EMAIL}）：修改成功`);
  await expect.poll(() => currentSession().user?.email).toBe(NEW_EMAIL);
  await expect.element(page.getByText('安全等级')).toBeVisible();
  expect(requestsTo('/spot/api/user/email_update')).toBe(2);
});

test("reloads the user's data after a change, and retries until it has arrived", async () => {
  await signInTo(exchange);
  const responses = [{ path: '/spot/api/common/user_info', status: 502, times: 1 }];
  await exchange.beginScenario('phone number', { responses });
  const isDone = await changeSecuritySetting({
    key: 'phone codes',
    path: '/spot/api/user/open_mobile_verify',
    body: { securityInfo: '', uaTime: '' },
    lookUp: protectionLookUp({ checksMobile: true }),
  });
  expect(isDone).toBe(true);
  await expect.poll(() => currentSession().user?.isOpenMobileCheck).toBe(1);
});

test.each([
  ['ne***@tembix.test', 'de***@tembix.test', true],
  ['de***@tembix.test', 'de***@tembix.test', false],
  ['ne***@tembix.test', 'ne***@tembix.test', 'unknown'],
  ['ne***@tembix.test', 'nemo@tembix.test', 'unknown'],
])(
  'given the email address %s, and %s before the change, decides that the change went through: %s',
  async (email, before, wentThrough) => {
    await signInTo(exchange);
    const data = { id: currentSession().uid, email };
    const responses = [{ path: '/spot/api/common/user_info', code: '0', data }];
    await exchange.beginScenario('phone number', { responses });
    const { find } = protectionLookUp({ email: NEW_EMAIL, before });
    const time = { start: new Date(), end: new Date() };
    expect(await find?.(time).catch(() => 'unknown')).toBe(wentThrough);
  },
);

/**
 * Stores a security change that was sent before a reload. `outcome` is null if it is still being
 * checked.
 */
const storeOpenAttempt = (outcome: object | null) =>
  secureStore().set(
    'onItsWay:1',
    JSON.stringify({
      id: '1',
      uid: currentSession().uid,
      key: outcome ? 'email' : 'authenticator',
      kind: 'protection',
      wanted: outcome ? {} : { hasAuthenticator: false },
      mayRepeat: false,
      endsSession: false,
      at: Date.now(),
      hasLeft: true,
      isOpen: true,
      outcome,
    }),
  );

test('shows that a change from before a reload went through when the user tries to repeat it', async () => {
  await signInTo(exchange);
  await storeOpenAttempt({ kind: 'placed', words: null, found: [], at: Date.now() });
  await openApp('/emailVerificationUpdate');
  await page.getByPlaceholder('请输入新邮箱').fill(NEW_EMAIL);
  await page.getByRole('button', { name: '发送验证码' }).first().click();
  await field(/^新邮箱验证码/).fill(await codeSentTo(NEW_EMAIL));
  await page.getByRole('button', { name: '发送验证码' }).last().click();
  await field(/^原邮箱验证码/).fill(await codeSentTo('demo@tembix.test'));
  await tap('提交');
  await expect.element(page.getByRole('dialog', { name: '账号安全' })).toBeVisible();
});

test('uses a typed code only for the phone number and country that it was typed for', async () => {
  await signInTo(exchange);
  await openApp('/phoneVerificationBind');
  const chooseCountry = async (before: string, country: string) => {
    await tap(before);
    await page.getByPlaceholder('搜索').last().fill(country);
    await page.getByRole('dialog').getByText(country, { exact: true }).click();
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  };
  const number = page.getByPlaceholder('请输入手机号码');
  const code = field(/^手机验证码/);
  await chooseCountry('--', '英国');
  await number.fill('7700900123');
  await code.fill('123456');
  await number.fill('7700900124');
  await expect.element(code).toHaveValue('');
  await number.fill('7700900123');
  await expect.element(code).toHaveValue('123456');
  await chooseCountry('+44', '德国');
  await expect.element(code).toHaveValue('');
});

test('accepts only the new password on this device after a change, and none if the outcome is unknown', async () => {
  await exchange.beginScenario('phone number');
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
  await storePasswordVerifier(makePasswordVerifier(OLD_PASSWORD));
  // A pending change of the authenticator must not block a change of the password.
  await storeOpenAttempt(null);
  await openApp('/securityHome');

  const change = async (old: string, next: string) => {
    void push('/passwordUpdateScreen');
    await page.getByPlaceholder('请输入原登录密码').fill(old);
    await field('新登录密码').first().fill(next);
    await page.getByPlaceholder('请重复输入新登录密码').fill(`${next}x`);
    await page.getByRole('button', { name: '发送验证码' }).click();
    await field(/^手机验证码/).fill(await codeSentTo(/138/));
    await field('Google验证码').fill(await exchange.authenticatorCode());
    await expect.element(page.getByRole('button', { name: '提交' }).last()).toBeDisabled();
    await page.getByPlaceholder('请重复输入新登录密码').fill(next);
    await tap('提交');
  };
  await change(OLD_PASSWORD, NEW_PASSWORD);
  await expect.poll(toast).toBe('修改成功');
  await expect.poll(() => checkLoginPassword(NEW_PASSWORD)).toBe(true);
  expect(await checkLoginPassword(OLD_PASSWORD)).toBe(false);

  await exchange.beginScenario('lost answers', { path: '/spot/api/user/password_update' });
  await change(NEW_PASSWORD, OLD_PASSWORD);
  await expect.element(page.getByText(/原密码和新密码都可能有效/)).toBeVisible();
  expect(canCheckLoginPassword()).toBe(false);
});

test('asks again before deleting an account that has received money, even if its balance was higher when the user agreed', async () => {
  const email = 'new@tembix.test';
  await exchange.beginScenario('new user');
  const data = { totalbalance: '0.0009', totalbalanceUsdt: '90' };
  const path = '/spot/api/finance/total_account_balance';
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data, times: 99 }] });
  await signInTo(exchange, email);
  await openApp('/deactivateAccount');
  const sum = page.getByText(/^0\.0009/);
  await expect.element(sum).toBeVisible();
  await page.getByRole('checkbox').click();
  await exchange.beginScenario('default');
  await expect.element(sum, { timeout: 5000 }).not.toBeInTheDocument();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeSentTo(email);
  await exchange.giveFunds('USDT', '50', email);
  await page.getByRole('dialog').getByRole('textbox').fill(code);
  const question = page.getByRole('dialog').last();
  await expect.element(question).toHaveTextContent(/0\.000[1-9]\d+ BTC/);
  await question.getByRole('button', { name: '取消' }).click();
  await expect.element(page.getByText('安全验证')).not.toBeInTheDocument();
  expect(requestsTo('/spot/api/user/deleteAccount')).toBe(0);
  await exchange.giveFunds('USDT', '50', email);
  await expect.element(page.getByRole('checkbox')).not.toBeChecked();
});

test.each([
  ['rising prices', '2', '2.03', false],
  ['a deposit', '2', '2.05', true],
  ['a tiny deposit into an empty account', '0', '0.00000001', true],
])(
  'distinguishes new money from rising prices after the user has agreed to lose a sum: %s',
  (_name, before, now, hasReceived) => {
    const totals = (sum: string) => ({ totalbalance: sum, totalbalanceUsdt: sum }) as AccountTotals;
    expect(hasReceivedMoney(totals(now), totals(before))).toBe(hasReceived);
  },
);

test('does not delete the account if the user goes back before the request is sent', async () => {
  const email = 'new@tembix.test';
  await exchange.beginScenario('new user');
  await signInTo(exchange, email);
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeSentTo(email);
  await exchange.beginScenario('slow network', { milliseconds: 1500 });
  const blocksBefore = pageBlocks.getState().length;
  await page.getByRole('dialog').getByRole('textbox').fill(code);
  await expect.poll(() => pageBlocks.getState().length).toBe(blocksBefore + 1);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + LATE_AFTER_MS });
  onTestFinished(() => void vi.useRealTimers());
  appBackLayer.pressBack();
  await new Promise((resolve) => setTimeout(resolve, 2500));
  expect(requestsTo('/spot/api/user/deleteAccount')).toBe(0);
});

test('does not delete the account if the user closes the code sheet while the session is being checked', async () => {
  await exchange.beginScenario('new user');
  await signInTo(exchange, 'new@tembix.test');
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeSentTo('new@tembix.test');
  const respond = holdResponse('total_account_balance');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').fill(code);
  await new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS + 100));
  await exchange.beginScenario('slow network', { milliseconds: 800 });
  respond();
  await new Promise((resolve) => setTimeout(resolve, 200));
  await sheet.getByRole('button', { name: '关闭' }).click();
  await expect.poll(toast).toMatch(/^注销账号.*：未提交$/);
  expect(requestsTo('/spot/api/user/deleteAccount')).toBe(0);
});

test('shows that the deletion was refused after the user has closed the code sheet', async () => {
  await exchange.beginScenario('new user');
  await signInTo(exchange, 'new@tembix.test');
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  await codeSentTo('new@tembix.test');
  const respond = holdResponse('deleteAccount');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').fill('000000');
  await expect.element(page.getByText('正在确认：注销账号')).toBeVisible();
  await sheet.getByRole('button', { name: '关闭' }).click();
  respond();
  const dialog = page.getByRole('dialog', { name: '注销账号' });
  await expect.element(dialog).toHaveTextContent('验证码错误');
});

test('shows the limit of quick withdrawal before asking for a code to turn it on', async () => {
  await exchange.beginScenario('authenticator');
  await exchange.beginScenario('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const row = page.getByRole('switch', { name: '快捷提币' });
  await row.click();
  const codeField = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  await codeField.fill(await exchange.authenticatorCode());
  await expect.element(row).not.toBeChecked();
  await expect.element(page.getByText('未设置')).toBeVisible();
  await row.click();
  const question = page.getByRole('dialog', { name: '快捷提币' });
  await expect.element(question).toHaveTextContent(/单笔快捷提币限额: \d+ USDT/);
  await question.getByRole('button', { name: '确认' }).click();
  await expect.element(codeField).toBeVisible();
});

test('warns that quick withdrawal stays on without the authenticator, and offers to turn it off first', async () => {
  await exchange.beginScenario('authenticator');
  await exchange.beginScenario('quick withdrawal');
  await signInTo(exchange);
  await openApp('/googleVerification');
  await page.getByRole('button', { name: '关闭Google验证码' }).click();
  const question = page.getByRole('dialog', { name: '关闭Google验证码' });
  await expect.element(question).toHaveTextContent(/确定要继续关闭验证吗.*快捷提币仍会保持开启/s);
  await question.getByRole('button', { name: '先关闭快捷提币' }).click();
  await expect.element(page.getByRole('switch', { name: '快捷提币' })).toBeChecked();
});

test('explains how to end quick withdrawal without an authenticator, once it is certain that there is none', async () => {
  await exchange.beginScenario('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const row = page.getByRole('switch', { name: '快捷提币' });
  await expect.element(row).toBeVisible();
  const path = '/spot/api/common/user_info';
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 99 }] });
  await row.click();
  await expect.poll(toast).toBe('Request failed');
  await exchange.beginScenario('default', { responses: [] });
  await row.click();
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/取消各地址的免验证/);
});

test("recognises a newly linked authenticator, and shows the chosen limit even if it can't be reloaded", async () => {
  await exchange.beginScenario('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  await exchange.beginScenario('authenticator');
  await page.getByRole('button', { name: '单笔快捷提币限额' }).click();
  await page.getByRole('button', { name: '200 USDT' }).click();
  await tap('提交');
  const codeField = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  await expect.element(codeField).toBeVisible();
  const path = '/web/api/v1/withdraw/config/get_fast_withdraw';
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 99 }] });
  await codeField.fill(await exchange.authenticatorCode());
  await expect
    .element(page.getByRole('button', { name: '单笔快捷提币限额' }))
    .toHaveTextContent('200 USDT');
});

test('refuses a new limit while quick withdrawal is being turned off, as that would turn it on again', async () => {
  await exchange.beginScenario('authenticator');
  await exchange.beginScenario('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const codeField = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  const respond = holdResponse('config/fast_withdraw');
  await page.getByRole('switch', { name: '快捷提币' }).click();
  await codeField.fill(await exchange.authenticatorCode());
  await expect.element(codeField).not.toBeInTheDocument();
  await page.getByRole('button', { name: '单笔快捷提币限额' }).click();
  await page.getByRole('button', { name: '200 USDT' }).click();
  await tap('提交');
  await expect.poll(toast).toMatch(/^快捷提币（关）/);
  // The message appears before the user is asked for a code.
  expect(codeField.query()).toBeNull();
  respond();
  expect(requestsTo('config/fast_withdraw')).toBe(1);
});

test('asks for a limit before quick withdrawal is turned on for the first time', async () => {
  await exchange.beginScenario('authenticator');
  const path = '/web/api/v1/withdraw/config/get_fast_withdraw';
  const data = { fastWithdrawSwitch: 0, withdrawValuationPerTimeLimitArray: ['100'] };
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data, times: 9 }] });
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  await page.getByRole('switch', { name: '快捷提币' }).click();
  await expect.element(page.getByRole('button', { name: '100 USDT' })).toBeVisible();
});

test('turns quick withdrawal on without a limit if the exchange offers none, even if the response is missing', async () => {
  await exchange.beginScenario('authenticator');
  const config = '/web/api/v1/withdraw/config';
  const data = { fastWithdrawSwitch: 0 };
  const responses = [{ path: `${config}/get_fast_withdraw`, code: '0', data }];
  await exchange.beginScenario('lost answers', { path: `${config}/fast_withdraw`, responses });
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const row = page.getByRole('switch', { name: '快捷提币' });
  await row.click();
  const question = page.getByRole('dialog', { name: '快捷提币' });
  await expect.element(question).toHaveTextContent(/小额提币时将免除安全验证/);
  await expect.element(question).not.toHaveTextContent(/限额/);
  await question.getByRole('button', { name: '确认' }).click();
  const codeField = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  await codeField.fill(await exchange.authenticatorCode());
  await expect.element(row).toBeChecked();
  await expect
    .element(page.getByRole('button', { name: '单笔快捷提币限额' }))
    .toHaveTextContent('500 USDT');
});

test('does not treat a missing status of linked accounts or quick withdrawal as off', async () => {
  const incompleteResponses = [
    ['/customer/api/user/bind/account', [{ thirdLoginType: 'GOOGLE' }]],
    ['/web/api/v1/withdraw/config/get_fast_withdraw', { withdrawValuationPerTimeLimit: '5' }],
  ] as const;
  const responses = incompleteResponses.map(([path, data]) => ({
    path,
    code: '0',
    data,
    times: 99,
  }));
  await exchange.beginScenario('default', { responses });
  await signInTo(exchange);
  await openApp('/thirdBind');
  await expect.element(page.getByRole('button', { name: '关联', exact: true })).toBeDisabled();
  const lookUps = [
    accountLinkLookUp({ type: 'GOOGLE', isLinked: false }),
    quickWithdrawalLookUp({ isOn: false, limit: '5' }),
  ];
  for (const { find } of lookUps) await expect(find?.(anyTime)).rejects.toThrow();
});

test.each([
  ['the account is deleted', {}, '账号已注销', []],
  [
    'only the session was refused, so the account may still exist',
    { responses: [{ path: '/spot/api/user/deleteAccount', code: '10002' }] },
    /无法确认账号是否已注销/,
    [expect.stringMatching(/^coin_search/)],
  ],
])(
  'reports a deletion, and keeps local data if its outcome is unknown: %s',
  async (_, options, message, remainingKeys) => {
    const email = 'new@tembix.test';
    await exchange.beginScenario('new user');
    await signInTo(exchange, email);
    lastAccount.set({ accountType: 'email', email, mobile: '', countryCode: '' });
    writeStored('coin_search_history', 'BTC', 'user');
    await openApp('/deactivateAccount');
    await page.getByRole('checkbox').click();
    await tap('账号检测');
    await tap('注销账号');
    const code = await codeSentTo(email);
    await exchange.beginScenario('default', options);
    await page.getByRole('dialog').getByRole('textbox').fill(code);
    await expect.element(page.getByText(message)).toBeVisible();
    expect(savedAccounts()).toEqual([]);
    expect(lastAccount.get().email).toBe(remainingKeys.length > 0 ? email : '');
    await expect
      .poll(() =>
        kvStore()
          .keys()
          .filter((key) => key.startsWith('coin_search')),
      )
      .toEqual(remainingKeys);
  },
);
