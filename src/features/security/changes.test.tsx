import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import type { AccountTotals } from '@/data/assets/accounts';
import { anyTime } from '@/data/sending/testing/anyTime';
import { push } from '@/navigation';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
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
import { HELD_MS, holds } from '@/ui-kit/LoadingOverlay/holds';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { untilNextTap } from '@/ui-kit/testing/untilNextTap';
import { endResendPauses } from '@/views/security/verification';
import { changeProtection } from './changes/changeProtection';
import { findProtection } from './changes/protection.lookUp';
import { hasGrown } from './deletion/agreedSum';
import { findLink } from './linked/link.lookUp';
import { findQuickWithdrawal } from './quick/quickWithdrawal.lookUp';

const OLD = 'Tembix2026!';
const NEW = 'Another2026';
const NEW_EMAIL = 'new.address@tembix.test';

let exchange: Awaited<ReturnType<typeof openExchange>>;

const field = (name: string | RegExp) => page.getByRole('textbox', { name });
const tap = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
const toast = () => toastStore.getState().toast?.text;

async function codeTo(to: string | RegExp): Promise<string> {
  const sent = async () => (await exchange.codes()).findLast((one) => one.to.match(to))?.code;
  await expect.poll(sent).toBeDefined();
  return (await sent()) ?? '';
}

const requestsTo = (path: string) =>
  performance.getEntriesByType('resource').filter(({ name }) => name.endsWith(path)).length;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  performance.clearResourceTimings();
  endResendPauses();
  exchange = await openExchange();
});

/** Up to a wrong code, whose answer is late. */
async function mistypeNewEmail() {
  await signInTo(exchange);
  await openApp('/securityHome');
  void push('/emailVerificationUpdate');
  await page.getByPlaceholder('请输入新邮箱').fill(NEW_EMAIL);
  await page.getByRole('button', { name: '发送验证码' }).first().click();
  await field(/^新邮箱验证码/).fill(await codeTo(NEW_EMAIL));
  await page.getByRole('button', { name: '发送验证码' }).last().click();
  await field(/^原邮箱验证码/).fill('000000');
  const letCome = holdAnswer('email_update');
  await tap('提交');
  await expect.element(page.getByText(/^正在确认：/)).toBeVisible();
  return letCome;
}

/** After three seconds what is on its way can be left. */
const leave = () =>
  page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();

test('who has left a change hears by name that it was refused', async () => {
  const letCome = await mistypeNewEmail();
  await leave();
  await expect.element(page.getByText('安全等级')).toBeVisible();
  letCome();
  const told = page.getByRole('dialog', { name: `修改邮箱（${NEW_EMAIL}）` });
  await expect.element(told).toHaveTextContent('验证码错误');
});

test('a lost answer is not asked for again: the user hears what the exchange says now', async () => {
  const letCome = await mistypeNewEmail();
  letCome();
  await expect.element(page.getByRole('alert').getByText('验证码错误')).toBeVisible();

  await exchange.begin('lost answers', { path: '/spot/api/user/email_update' });
  await field(/^原邮箱验证码/).fill(await codeTo('demo@tembix.test'));
  await untilNextTap();
  await tap('提交');
  await expect.poll(toast).toBe(`修改邮箱（${NEW_EMAIL}）：修改成功`);
  await expect.poll(() => currentSession().user?.email).toBe(NEW_EMAIL);
  await expect.element(page.getByText('安全等级')).toBeVisible();
  expect(requestsTo('/spot/api/user/email_update')).toBe(2);
});

test('what holds after a change is asked for until it is known', async () => {
  await signInTo(exchange);
  const answers = [{ path: '/spot/api/common/user_info', status: 502, times: 1 }];
  await exchange.begin('phone number', { answers });
  const isDone = await changeProtection({
    key: 'phone codes',
    path: '/spot/api/user/open_mobile_verify',
    body: { securityInfo: '', uaTime: '' },
    find: findProtection({ checksMobile: true }),
  });
  expect(isDone).toBe(true);
  await expect.poll(() => currentSession().user?.isOpenMobileCheck).toBe(1);
});

test.each([
  ['ne***@tembix.test', 'de***@tembix.test', true],
  ['de***@tembix.test', 'de***@tembix.test', false],
  ['ne***@tembix.test', 'ne***@tembix.test', 'nobody knows'],
  ['ne***@tembix.test', 'nemo@tembix.test', 'nobody knows'],
])(
  'the address is told as %s, and was %s before: it is the new one: %s',
  async (email, before, isNew) => {
    await signInTo(exchange);
    const data = { id: currentSession().uid, email };
    const answers = [{ path: '/spot/api/common/user_info', code: '0', data }];
    await exchange.begin('phone number', { answers });
    const { find } = findProtection({ email: NEW_EMAIL, before });
    const time = { start: new Date(), end: new Date() };
    expect(await find?.(time).catch(() => 'nobody knows')).toBe(isNew);
  },
);

/** A change of protection that was sent before a reload, and what is known of it. */
const leaveOpen = (outcome: object | null) =>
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

test('who repeats a change that has come about before a reload hears that, and may go on', async () => {
  await signInTo(exchange);
  await leaveOpen({ kind: 'placed', words: null, found: [], at: Date.now() });
  await openApp('/emailVerificationUpdate');
  await page.getByPlaceholder('请输入新邮箱').fill(NEW_EMAIL);
  await page.getByRole('button', { name: '发送验证码' }).first().click();
  await field(/^新邮箱验证码/).fill(await codeTo(NEW_EMAIL));
  await page.getByRole('button', { name: '发送验证码' }).last().click();
  await field(/^原邮箱验证码/).fill(await codeTo('demo@tembix.test'));
  await tap('提交');
  await expect.element(page.getByRole('dialog', { name: '账号安全' })).toBeVisible();
});

test('a code counts only for the number and country under which it was typed', async () => {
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

test('a new password holds on this device too; after a lost answer nobody claims to know which does', async () => {
  await exchange.begin('phone number');
  await exchange.begin('authenticator');
  await signInTo(exchange);
  await storePasswordVerifier(makePasswordVerifier(OLD));
  // It waits for no change of another kind that is still looked for.
  await leaveOpen(null);
  await openApp('/securityHome');

  const change = async (old: string, next: string) => {
    void push('/passwordUpdateScreen');
    await page.getByPlaceholder('请输入原登录密码').fill(old);
    await field('新登录密码').first().fill(next);
    await page.getByPlaceholder('请重复输入新登录密码').fill(`${next}x`);
    await page.getByRole('button', { name: '发送验证码' }).click();
    await field(/^手机验证码/).fill(await codeTo(/138/));
    await field('Google验证码').fill(await exchange.authenticatorCode());
    await expect.element(page.getByRole('button', { name: '提交' }).last()).toBeDisabled();
    await page.getByPlaceholder('请重复输入新登录密码').fill(next);
    await tap('提交');
  };
  await change(OLD, NEW);
  await expect.poll(toast).toBe('修改成功');
  await expect.poll(() => checkLoginPassword(NEW)).toBe(true);
  expect(await checkLoginPassword(OLD)).toBe(false);

  await exchange.begin('lost answers', { path: '/spot/api/user/password_update' });
  await change(NEW, OLD);
  await expect.element(page.getByText(/原密码和新密码都可能有效/)).toBeVisible();
  expect(canCheckLoginPassword()).toBe(false);
});

test('who agrees to lose nothing is asked again when money has come, though he had more at the tick', async () => {
  const email = 'new@tembix.test';
  await exchange.begin('new user');
  const data = { totalbalance: '0.0009', totalbalanceUsdt: '90' };
  const path = '/spot/api/finance/total_account_balance';
  await exchange.begin('default', { answers: [{ path, code: '0', data, times: 99 }] });
  await signInTo(exchange, email);
  await openApp('/deactivateAccount');
  const sum = page.getByText(/^0\.0009/);
  await expect.element(sum).toBeVisible();
  await page.getByRole('checkbox').click();
  await exchange.begin('default');
  await expect.element(sum, { timeout: 5000 }).not.toBeInTheDocument();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeTo(email);
  await exchange.give('USDT', '50', email);
  await page.getByRole('dialog').getByRole('textbox').fill(code);
  const question = page.getByRole('dialog').last();
  await expect.element(question).toHaveTextContent(/0\.000[1-9]\d+ BTC/);
  await question.getByRole('button', { name: '取消' }).click();
  await expect.element(page.getByText('安全验证')).not.toBeInTheDocument();
  expect(requestsTo('/spot/api/user/deleteAccount')).toBe(0);
  await exchange.give('USDT', '50', email);
  await expect.element(page.getByRole('checkbox')).not.toBeChecked();
});

test.each([
  ['prices that rise', '2', '2.03', false],
  ['money that has come', '2', '2.05', true],
  ['a cent for who has had nothing', '0', '0.00000001', true],
])('an agreement to lose a sum and %s', (_name, before, now, hasMoneyCome) => {
  const totals = (sum: string) => ({ totalbalance: sum, totalbalanceUsdt: sum }) as AccountTotals;
  expect(hasGrown(totals(now), totals(before))).toBe(hasMoneyCome);
});

test('who turns away before anything has left keeps his account', async () => {
  const email = 'new@tembix.test';
  await exchange.begin('new user');
  await signInTo(exchange, email);
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeTo(email);
  await exchange.begin('slow network', { milliseconds: 1500 });
  const asked = holds.getState().length;
  await page.getByRole('dialog').getByRole('textbox').fill(code);
  await expect.poll(() => holds.getState().length).toBe(asked + 1);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + HELD_MS });
  onTestFinished(() => void vi.useRealTimers());
  appBackLayer.press();
  await new Promise((resolve) => setTimeout(resolve, 2500));
  expect(requestsTo('/spot/api/user/deleteAccount')).toBe(0);
});

test('who closes the codes of a deletion while its session is looked at keeps his account', async () => {
  await exchange.begin('new user');
  await signInTo(exchange, 'new@tembix.test');
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeTo('new@tembix.test');
  const letSumCome = holdAnswer('total_account_balance');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').fill(code);
  await new Promise((resolve) => setTimeout(resolve, HELD_MS + 100));
  await exchange.begin('slow network', { milliseconds: 800 });
  letSumCome();
  await new Promise((resolve) => setTimeout(resolve, 200));
  await sheet.getByRole('button', { name: '关闭' }).click();
  await expect.poll(toast).toMatch(/^注销账号.*：未提交$/);
  expect(requestsTo('/spot/api/user/deleteAccount')).toBe(0);
});

test('who closes the codes of a deletion hears by name that it was refused', async () => {
  await exchange.begin('new user');
  await signInTo(exchange, 'new@tembix.test');
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  await codeTo('new@tembix.test');
  const letCome = holdAnswer('deleteAccount');
  const sheet = page.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('textbox').fill('000000');
  await expect.element(page.getByText('正在确认：注销账号')).toBeVisible();
  await sheet.getByRole('button', { name: '关闭' }).click();
  letCome();
  const told = page.getByRole('dialog', { name: '注销账号' });
  await expect.element(told).toHaveTextContent('验证码错误');
});

test('who switches quick withdrawal on reads its limit before he proves anything', async () => {
  await exchange.begin('authenticator');
  await exchange.begin('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const row = page.getByRole('switch', { name: '快捷提币' });
  await row.click();
  const proof = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  await proof.fill(await exchange.authenticatorCode());
  await expect.element(row).not.toBeChecked();
  await expect.element(page.getByText('未设置')).toBeVisible();
  await row.click();
  const question = page.getByRole('dialog', { name: '快捷提币' });
  await expect.element(question).toHaveTextContent(/单笔快捷提币限额: \d+ USDT/);
  await question.getByRole('button', { name: '确认' }).click();
  await expect.element(proof).toBeVisible();
});

test('who turns the authenticator off hears that quick withdrawal stays on, and can end that first', async () => {
  await exchange.begin('authenticator');
  await exchange.begin('quick withdrawal');
  await signInTo(exchange);
  await openApp('/googleVerification');
  await page.getByRole('button', { name: '关闭Google验证码' }).click();
  const question = page.getByRole('dialog', { name: '关闭Google验证码' });
  await expect.element(question).toHaveTextContent(/确定要继续关闭验证吗.*快捷提币仍会保持开启/s);
  await question.getByRole('button', { name: '先关闭快捷提币' }).click();
  await expect.element(page.getByRole('switch', { name: '快捷提币' })).toBeChecked();
});

test('who has no authenticator any more hears how else to end quick withdrawal, once that is known', async () => {
  await exchange.begin('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const row = page.getByRole('switch', { name: '快捷提币' });
  await expect.element(row).toBeVisible();
  const path = '/spot/api/common/user_info';
  await exchange.begin('default', { answers: [{ path, status: 502, times: 99 }] });
  await row.click();
  await expect.poll(toast).toBe('Request failed');
  await exchange.begin('default', { answers: [] });
  await row.click();
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/取消各地址的免验证/);
});

test('who has just linked an authenticator isn’t told to do so, and sees the limit that he has chosen', async () => {
  await exchange.begin('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  await exchange.begin('authenticator');
  await page.getByRole('button', { name: '单笔快捷提币限额' }).click();
  await page.getByRole('button', { name: '200 USDT' }).click();
  await tap('提交');
  const proof = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  await expect.element(proof).toBeVisible();
  const path = '/web/api/v1/withdraw/config/get_fast_withdraw';
  await exchange.begin('default', { answers: [{ path, status: 502, times: 99 }] });
  await proof.fill(await exchange.authenticatorCode());
  await expect
    .element(page.getByRole('button', { name: '单笔快捷提币限额' }))
    .toHaveTextContent('200 USDT');
});

test('a new limit doesn’t switch quick withdrawal on again while nobody knows whether it is off', async () => {
  await exchange.begin('authenticator');
  await exchange.begin('quick withdrawal');
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const proof = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  const letCome = holdAnswer('config/fast_withdraw');
  await page.getByRole('switch', { name: '快捷提币' }).click();
  await proof.fill(await exchange.authenticatorCode());
  await expect.element(proof).not.toBeInTheDocument();
  await page.getByRole('button', { name: '单笔快捷提币限额' }).click();
  await page.getByRole('button', { name: '200 USDT' }).click();
  await tap('提交');
  await expect.poll(toast).toMatch(/^快捷提币（关）/);
  // He hears that before he has typed a code for nothing.
  expect(proof.query()).toBeNull();
  letCome();
  expect(requestsTo('config/fast_withdraw')).toBe(1);
});

test('who has chosen no limit yet is led to that before quick withdrawal is switched on', async () => {
  await exchange.begin('authenticator');
  const path = '/web/api/v1/withdraw/config/get_fast_withdraw';
  const data = { fastWithdrawSwitch: 0, withdrawValuationPerTimeLimitArray: ['100'] };
  await exchange.begin('default', { answers: [{ path, code: '0', data, times: 9 }] });
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  await page.getByRole('switch', { name: '快捷提币' }).click();
  await expect.element(page.getByRole('button', { name: '100 USDT' })).toBeVisible();
});

test('where no limits are offered quick withdrawal can be switched on without one, also if the answer is lost', async () => {
  await exchange.begin('authenticator');
  const config = '/web/api/v1/withdraw/config';
  const data = { fastWithdrawSwitch: 0 };
  const answers = [{ path: `${config}/get_fast_withdraw`, code: '0', data }];
  await exchange.begin('lost answers', { path: `${config}/fast_withdraw`, answers });
  await signInTo(exchange);
  await openApp('/securityWithdrawalHome');
  const row = page.getByRole('switch', { name: '快捷提币' });
  await row.click();
  const question = page.getByRole('dialog', { name: '快捷提币' });
  await expect.element(question).toHaveTextContent(/小额提币时将免除安全验证/);
  await expect.element(question).not.toHaveTextContent(/限额/);
  await question.getByRole('button', { name: '确认' }).click();
  const proof = page.getByRole('dialog', { name: '安全验证' }).getByRole('textbox');
  await proof.fill(await exchange.authenticatorCode());
  await expect.element(row).toBeChecked();
  await expect
    .element(page.getByRole('button', { name: '单笔快捷提币限额' }))
    .toHaveTextContent('500 USDT');
});

test('what isn’t told of a linked account or of quick withdrawal isn’t taken for “off”', async () => {
  const unsaid = [
    ['/customer/api/user/bind/account', [{ thirdLoginType: 'GOOGLE' }]],
    ['/web/api/v1/withdraw/config/get_fast_withdraw', { withdrawValuationPerTimeLimit: '5' }],
  ] as const;
  const answers = unsaid.map(([path, data]) => ({ path, code: '0', data, times: 99 }));
  await exchange.begin('default', { answers });
  await signInTo(exchange);
  await openApp('/thirdBind');
  await expect.element(page.getByRole('button', { name: '关联', exact: true })).toBeDisabled();
  const lookUps = [
    findLink({ type: 'GOOGLE', isLinked: false }),
    findQuickWithdrawal({ isOn: false, limit: '5' }),
  ];
  for (const { find } of lookUps) await expect(find?.(anyTime)).rejects.toThrow();
});

test.each([
  ['is deleted', {}, '账号已注销', []],
  [
    'may be there still, as only its session was refused',
    { answers: [{ path: '/spot/api/user/deleteAccount', code: '10002' }] },
    /无法确认账号是否已注销/,
    [expect.stringMatching(/^coin_search/)],
  ],
])('of an account that %s the user hears just that', async (_, options, told, kept) => {
  const email = 'new@tembix.test';
  await exchange.begin('new user');
  await signInTo(exchange, email);
  lastAccount.set({ accountType: 'email', email, mobile: '', countryCode: '' });
  writeStored('coin_search_history', 'BTC', 'user');
  await openApp('/deactivateAccount');
  await page.getByRole('checkbox').click();
  await tap('账号检测');
  await tap('注销账号');
  const code = await codeTo(email);
  await exchange.begin('default', options);
  await page.getByRole('dialog').getByRole('textbox').fill(code);
  await expect.element(page.getByText(told)).toBeVisible();
  expect(savedAccounts()).toEqual([]);
  expect(lastAccount.get().email).toBe(kept.length > 0 ? email : '');
  await expect
    .poll(() =>
      kvStore()
        .keys()
        .filter((key) => key.startsWith('coin_search')),
    )
    .toEqual(kept);
});
