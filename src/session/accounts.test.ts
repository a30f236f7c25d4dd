import { afterAll, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { anything } from '@/lib/read';
import { profileOf } from '../../sandbox/features/session';
import { beginScenario } from '../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import type { LoginPrefill } from '.';
import { holdAnswers } from './testing/holdAnswers';
import { startApp } from './testing/startApp';

const DEMO = '10000001';
const SECOND = '10000002';
const THIRD = '10000003';

let exchange: TestExchange;

beforeAll(async () => {
  exchange = await startTestExchange();
});
beforeEach(() => {
  exchange.reset();
  const third = { uid: THIRD, email: 'third@tembix.test', nickName: 'Third', features: new Map() };
  exchange.exchange().accounts.add(third, 'Tembix2026!');
});
afterAll(() => exchange.close());

const conditions = () => exchange.exchange().conditions;

type App = Awaited<ReturnType<typeof startApp>>;

/** What a user does on the sign-in page that the app has just opened. */
async function signInOnPage(app: App, uid: string) {
  await expect.poll(app.currentLocation).toBe('/login');
  expect(app.currentSession().token).toBeNull();
  await app.signIn(uid);
  app.returnToPageBefore('/login');
}

async function leaveSignInPage(app: App) {
  await expect.poll(app.currentLocation).toBe('/login');
  app.pop();
}

async function withBoth() {
  const app = await startApp(exchange);
  await app.signIn(DEMO);
  const added = app.addAccount();
  await signInOnPage(app, SECOND);
  expect(await added).toBe('success');
  return app;
}

const uids = (app: App) => app.savedAccounts().map(({ uid }) => uid);

describe('switching', () => {
  it('takes up the saved account without a new sign-in, also after a restart', async () => {
    const app = await withBoth();
    expect(app.currentSession().uid).toBe(SECOND);
    expect(await app.switchTo(DEMO)).toBe('success');
    expect(app.currentSession().uid).toBe(DEMO);
    expect(uids(app)).toEqual([DEMO, SECOND]);
    expect(app.shown).toEqual(['切换成功']);

    const restarted = await startApp(exchange, app.vault);
    expect(restarted.currentSession().uid).toBe(DEMO);
    expect(await restarted.switchTo(SECOND)).toBe('success');
  });

  it('never gives one account the answers to the other, however late they come', async () => {
    const app = await withBoth();
    const { post } = await import('@/net/http');
    const answers: unknown[] = [];
    const ask = () =>
      post('/spot/api/common/user_info', { read: anything }).then((answer) => answers.push(answer));
    const releaseSecond = await holdAnswers(2, () => {
      ask();
      app.refreshSignedInUser().then((answer) => answers.push(answer));
    });
    await app.switchTo(DEMO);
    const releaseDemo = await holdAnswers(1, ask);
    await app.switchTo(SECOND);
    releaseDemo();
    releaseSecond();
    await expect.poll(() => answers.length).toBe(3);
    expect(answers).toEqual(Array(3).fill(expect.objectContaining({ code: '-1', data: null })));
    expect(app.currentSession()).toMatchObject({ uid: SECOND, user: { id: SECOND } });
    expect(app.savedAccounts()).toMatchObject([{ name: 'Demo' }, { name: 'Second' }]);
  });

  it('keeps the user signed in when the connection is lost', async () => {
    const app = await withBoth();
    conditions().online = false;
    expect(await app.switchTo(DEMO)).toBe('noChange');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(app.shown).toEqual(['网络请求失败']);
  });

  it('does one thing at a time, and says so to whoever could tap something else', async () => {
    const app = await withBoth();
    expect(await Promise.all([app.switchTo(DEMO), app.switchTo(DEMO), app.addAccount()])).toEqual([
      'success',
      'noChange',
      'noChange',
    ]);
    expect(await app.switchTo(DEMO)).toBe('noChange');
    expect(app.shown).toEqual(['切换成功']);

    let switching: Promise<unknown> | undefined;
    const release = await holdAnswers(1, () => {
      switching = app.switchTo(SECOND);
    });
    // The user has gone back by then.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_000 });
    onTestFinished(() => void vi.useRealTimers());
    expect(await app.addAccount()).toBe('noChange');
    expect(app.shown.at(-1)).toBe('上一次操作仍在处理中，请稍候');
    release();
    expect(await switching).toBe('success');
  });
});

describe('switching to an account whose token has expired', () => {
  async function toExpired(code = '10002') {
    const app = await withBoth();
    const path = '/spot/api/common/user_info';
    // A refusal may name the user all the same.
    const data = code === '0' ? null : { id: DEMO };
    const refused = { status: 200, code, msg: 'refused', data, html: null };
    exchange.exchange().conditions.forced = [{ path, times: 1, ...refused }];
    const outcome = app.switchTo(DEMO);
    await expect.poll(app.currentLocation).toBe('/login');
    expect(app.shown).toEqual(['登录已过期，请重新登录']);
    return { app, outcome };
  }

  it.each([
    ['expired', '10002'],
    ['closed', '10018'],
    ['refused in a way of its own', '109999'],
    ['accepted, but nobody’s', '0'],
  ])('goes through the sign-in page where it is %s', async (_, code) => {
    const { app, outcome } = await toExpired(code);
    await signInOnPage(app, DEMO);
    expect(await outcome).toBe('success');
    expect(uids(app)).toEqual([DEMO, SECOND]);
    expect(app.currentLocation()).toBe('/main');
  });

  it('brings the last user back when the page is left', async () => {
    const { app, outcome } = await toExpired();
    await leaveSignInPage(app);
    expect(await outcome).toBe('noChange');
    expect(await app.refreshSignedInUser()).toMatchObject({ data: { id: SECOND } });
  });

  it('leaves nobody signed in when the last user has expired too in the meantime', async () => {
    const { app, outcome } = await toExpired();
    const { sessionPort } = await import('@/net/http/ports');
    const [, second] = app.savedAccounts();
    sessionPort().expireSessionCredential(
      second?.credentialGeneration ?? 0,
      second?.token ?? '',
      SECOND,
    );
    await leaveSignInPage(app);
    expect(await outcome).toBe('needRelogin');
    expect(app.currentSession().token).toBeNull();
    expect(app.currentLocation()).toBe('/main');
  });

  it('forgets the others when somebody new signs in there', async () => {
    const { app, outcome } = await toExpired();
    const second = app.savedAccounts()[1]?.token;
    await signInOnPage(app, THIRD);
    expect(await outcome).toBe('success');
    expect(uids(app)).toEqual([THIRD]);
    await expect.poll(() => exchange.exchange().accounts.byToken(second)).toBeNull();
  });
});

describe('adding an account', () => {
  it('changes nothing when the sign-in page is left, or the app ends there', async () => {
    const app = await withBoth();
    const added = app.addAccount();
    await expect.poll(app.currentLocation).toBe('/login');
    expect((await startApp(exchange, app.vault)).currentSession().uid).toBe(SECOND);
    await leaveSignInPage(app);
    expect(await added).toBe('noChange');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });

  it('leads home who comes back when another tab has signed everybody out', async () => {
    const app = await withBoth();
    void app.push('/switchAccount');
    const added = app.addAccount();
    await expect.poll(app.currentLocation).toBe('/login');
    const { forgetAllAccounts } = await import('./savedAccounts');
    await forgetAllAccounts();
    await leaveSignInPage(app);
    expect(await added).toBe('needRelogin');
    expect(app.currentLocation()).toBe('/main');
  });

  it('says so when the account was there already', async () => {
    const app = await withBoth();
    const added = app.addAccount();
    await signInOnPage(app, DEMO);
    expect(await added).toBe('success');
    expect(app.shown).toEqual(['该账号已在列表中']);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });

  it('stops at five', async () => {
    const { memoryVault } = await import('@/platform/secureStorage');
    const pool = ['1', '2', '3', '4', '5'].map((uid) => ({ uid, token: 'x' }));
    const vault = memoryVault({ auth_account_pool: JSON.stringify(pool) });
    const app = await startApp(exchange, vault);
    expect(await app.addAccount()).toBe('reachMax');
    expect(app.shown).toEqual(['最多允许添加4个账户']);
  });

  it('is the only way to keep several: the sign-in of a guest replaces them', async () => {
    const app = await withBoth();
    exchange.exchange().accounts.expireAll(SECOND);
    await app.refreshSignedInUser();
    await app.signIn(THIRD);
    expect(uids(app)).toEqual([THIRD]);
  });

  it('goes on after a reload of the sign-in page', async () => {
    const app = await withBoth();
    void app.addAccount();
    await expect.poll(app.currentLocation).toBe('/login');
    const reloaded = await startApp(exchange, app.vault);
    void reloaded.push('/login');
    await reloaded.signIn(THIRD);
    expect(uids(reloaded)).toEqual([DEMO, SECOND, THIRD]);
  });
});

describe('an address or number that was changed', () => {
  const byEmail: LoginPrefill = {
    accountType: 'email',
    email: 'Demo@tembix.test',
    mobile: '',
    countryCode: '',
  };
  const byMobile: LoginPrefill = {
    accountType: 'mobile',
    email: '',
    mobile: '7700900123',
    countryCode: '+44',
  };

  it.each([
    ['an e-mail address', byEmail, { email: 'new@tembix.test' }, { email: 'new@tembix.test' }],
    [
      'a phone number',
      byMobile,
      { mobileNumber: '13800138000', countryCode: '86' },
      { mobile: '13800138000', countryCode: '+86' },
    ],
    ['another of its names', byEmail, { mobileNumber: '13800138000' }, {}],
  ] as const)('is the one to sign in with from then on: %s', async (_, typed, change, shown) => {
    const app = await startApp(exchange);
    const profile = () => {
      const account = exchange.exchange().accounts.find(DEMO);
      if (!account) throw new Error('no demo account');
      return profileOf(exchange.exchange(), account);
    };
    Object.assign(profile(), { mobileNumber: '7700900123', countryCode: '+44' });
    await app.completeSignIn(exchange.signIn(DEMO), typed);
    app.lastAccount.set(typed);
    Object.assign(profile(), change);
    await app.refreshSignedInUser();
    const expected = { ...typed, ...shown };
    expect(app.lastAccount.get()).toEqual(expected);

    exchange.exchange().accounts.expireAll(DEMO);
    await app.signIn(SECOND);
    void app.switchTo(DEMO);
    await expect.poll(app.currentLocation).toBe('/login');
    const { topPage } = await import('@/navigation/stack/pageStack');
    expect(topPage()?.args.loginPrefill).toEqual(expected);
  });
});

describe('removing an account', () => {
  it('forgets it here and on the exchange', async () => {
    const app = await withBoth();
    const demo = app.savedAccounts()[0]?.token;
    await app.removeAccount(DEMO);
    expect(uids(app)).toEqual([SECOND]);
    expect(app.shown).toEqual(['确定删除该账号吗？', '账号已删除']);
    await expect.poll(() => exchange.exchange().accounts.byToken(demo)).toBeNull();
  });

  it('is refused for the one that is signed in', async () => {
    const app = await withBoth();
    await app.removeAccount(SECOND);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });
});

describe('signing out', () => {
  it('ends all saved accounts, here and on the exchange', async () => {
    const app = await withBoth();
    await app.storePasswordVerifier(app.makePasswordVerifier('Tembix2026!'));
    const tokens = app.savedAccounts().map(({ token }) => token);
    await app.startSignOut();
    expect(app.currentSession()).toMatchObject({ token: null, user: null });
    expect(app.currentLocation()).toBe('/main');
    expect(app.shown.at(-1)).toBe('账号退出成功');
    expect([...(await app.vault.load())].filter(([key]) => key.startsWith('auth_'))).toEqual([]);
    for (const token of tokens) expect(exchange.exchange().accounts.byToken(token)).toBeNull();
  });

  it('says so before it signs out others, too', async () => {
    const app = await withBoth();
    await app.startSignOut();
    expect(app.shown.at(-2)).toBe('确定退出账号吗？\n本设备上保存的其他账号也会一并退出。');
    await app.signIn(DEMO);
    await app.startSignOut();
    expect(app.shown.at(-2)).toBe('确定退出账号吗？');
  });

  it('needs the exchange: without a connection the user stays signed in and is told', async () => {
    const app = await withBoth();
    conditions().online = false;
    await app.startSignOut();
    expect(app.shown.at(-1)).toBe('退出账号：网络请求失败');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });

  it('lists those as signed out that the exchange has, where it comes to nothing for the rest', async () => {
    const app = await withBoth();
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) =>
      String(request[0]).includes('login_out')
        ? Promise.reject(new TypeError('Failed to fetch'))
        : fetch(...request),
    );
    await app.startSignOut();
    vi.stubGlobal('fetch', fetch);
    expect(app.shown.at(-1)).toBe('退出账号：网络请求失败');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(app.savedAccounts().map(({ uid, token }) => [uid, token !== ''])).toEqual([
      [DEMO, false],
      [SECOND, true],
    ]);
  });

  it('leaves whoever goes back before the exchange is asked signed in, and tells him', async () => {
    const app = await withBoth();
    const { goBackFromHeld } = await import('@/ui-kit/LoadingOverlay/holds');
    let signedOut: Promise<void> | undefined;
    const release = await holdAnswers(1, () => {
      signedOut = app.startSignOut();
    });
    goBackFromHeld();
    release();
    await signedOut;
    expect(app.shown.at(-1)).toBe('您仍处于登录状态');
    expect(await app.refreshSignedInUser()).toMatchObject({ data: { id: SECOND } });
    expect(app.savedAccounts().map(({ token }) => token !== '')).toEqual([false, true]);
  });

  const keptOf = async (app: App) =>
    [...(await app.vault.load())].filter(([, value]) => value.includes('Second'));

  it('is done when the answer is lost on the way', async () => {
    const app = await withBoth();
    beginScenario(exchange.exchange(), 'lost answers', { path: '/spot/api/user/login_out' });
    await app.startSignOut();
    expect(app.shown.at(-1)).toBe('账号退出成功');
    expect(uids(app)).toEqual([]);
    expect(await keptOf(app)).toEqual([]);
  });

  it('is waited for where the gateway gives up before the exchange has acted', async () => {
    const app = await withBoth();
    const path = '/spot/api/user/login_out';
    beginScenario(exchange.exchange(), 'slow gateway', { path, seconds: 1 });
    await app.startSignOut();
    expect(app.shown.slice(-2)).toEqual(['退出账号：网络不稳定，正在确认结果…', '账号退出成功']);
    expect(uids(app)).toEqual([]);
  });

  it('isn’t held up by a device that never writes', async () => {
    const app = await withBoth();
    app.vault.write = () => new Promise(() => {});
    await app.startSignOut();
    expect(app.currentSession().token).toBeNull();
  });

  it('leaves nothing when only the next start hears of it', async () => {
    const app = await withBoth();
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      if (String(request[0]).includes('login_out')) await fetch(...request);
      throw new TypeError('Failed to fetch');
    });
    await app.startSignOut();
    expect(uids(app)).toEqual([DEMO, SECOND]);
    vi.stubGlobal('fetch', fetch);

    const restarted = await startApp(exchange, app.vault);
    expect(restarted.currentSession().uid).toBe(SECOND);
    await restarted.refreshSignedInUser();
    expect(uids(restarted)).toEqual([]);
    expect(await keptOf(app)).toEqual([]);
  });

  it('never reaches an account that was signed in to in the meantime', async () => {
    const app = await withBoth();
    let signedOut: Promise<void> | undefined;
    const release = await holdAnswers(1, () => {
      signedOut = app.startSignOut();
    });
    await app.signIn(THIRD);
    release();
    await signedOut;
    expect(await app.refreshSignedInUser()).toMatchObject({ data: { id: THIRD } });
  });
});

describe('another tab of the browser', () => {
  it('goes on to where a guest was asked to sign in', async () => {
    const app = await startApp(exchange);
    const tab = await startApp(exchange, app.vault);
    tab.push('/dwTransferScreen');
    expect(tab.currentLocation()).toBe('/login');
    await app.signIn(DEMO);
    await expect.poll(tab.currentLocation).toBe('/dwTransferScreen');
  });

  it('follows a change of account and a sign-out', async () => {
    const app = await withBoth();
    const tab = await startApp(exchange, app.vault);
    expect(tab.currentSession().uid).toBe(SECOND);
    await app.switchTo(DEMO);
    await expect.poll(() => tab.currentSession().uid).toBe(DEMO);
    await tab.startSignOut();
    await expect.poll(() => app.currentSession().token).toBeNull();
    expect(uids(app)).toEqual([]);
  });

  it('is followed also by a page that was left meanwhile, once the browser shows it again', async () => {
    const browser = new EventTarget();
    vi.stubGlobal('addEventListener', browser.addEventListener.bind(browser));
    // As browsers do that may keep nothing.
    const refuse = vi.fn().mockThrow(new DOMException('insecure', 'SecurityError'));
    vi.stubGlobal('BroadcastChannel', refuse);
    const app = await withBoth();
    const left = await startApp(exchange, app.vault);
    await app.switchTo(DEMO);
    expect(left.currentSession().uid).toBe(SECOND);
    browser.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
    await expect.poll(() => left.currentSession().uid).toBe(DEMO);
  });
});
