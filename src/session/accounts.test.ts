import { afterAll, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { anything } from '@/lib/read';
import { profileOf } from '../../sandbox/features/session';
import { beginScenario } from '../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import type { LoginPrefill, SignedInSession } from '.';
import { delayResponses } from './testing/delayResponses';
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

async function signInToBoth() {
  const app = await startApp(exchange);
  await app.signIn(DEMO);
  const added = app.addAccount();
  await signInOnPage(app, SECOND);
  expect(await added).toBe('success');
  return app;
}

const uids = (app: App) => app.savedAccounts().map(({ uid }) => uid);

describe('switching accounts', () => {
  it('resumes a saved account without a new sign-in, also after a restart', async () => {
    const app = await signInToBoth();
    expect(app.currentSession().uid).toBe(SECOND);
    expect(await app.switchTo(DEMO)).toBe('success');
    expect(app.currentSession().uid).toBe(DEMO);
    expect(uids(app)).toEqual([DEMO, SECOND]);
    expect(app.displayedTexts).toEqual(['切换成功']);

    const restarted = await startApp(exchange, app.vault);
    expect(restarted.currentSession().uid).toBe(DEMO);
    expect(await restarted.switchTo(SECOND)).toBe('success');
  });

  it('discards late responses to requests of the other account', async () => {
    const app = await signInToBoth();
    const { post } = await import('@/net/http');
    const results: unknown[] = [];
    const sendRequest = () =>
      post('/spot/api/common/user_info', { read: anything }).then((result) => results.push(result));
    const releaseSecond = await delayResponses(2, () => {
      sendRequest();
      app.refreshSignedInUser().then((result) => results.push(result));
    });
    await app.switchTo(DEMO);
    const releaseDemo = await delayResponses(1, sendRequest);
    await app.switchTo(SECOND);
    releaseDemo();
    releaseSecond();
    await expect.poll(() => results.length).toBe(3);
    expect(results).toEqual(Array(3).fill(expect.objectContaining({ code: '-1', data: null })));
    expect(app.currentSession()).toMatchObject({ uid: SECOND, user: { id: SECOND } });
    expect(app.savedAccounts()).toMatchObject([{ name: 'Demo' }, { name: 'Second' }]);
  });

  it('keeps the user signed in when the connection is lost', async () => {
    const app = await signInToBoth();
    conditions().online = false;
    expect(await app.switchTo(DEMO)).toBe('noChange');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(app.displayedTexts).toEqual(['网络请求失败']);
  });

  it('runs one account change at a time, and shows a message if another one is still running', async () => {
    const app = await signInToBoth();
    expect(await Promise.all([app.switchTo(DEMO), app.switchTo(DEMO), app.addAccount()])).toEqual([
      'success',
      'noChange',
      'noChange',
    ]);
    expect(await app.switchTo(DEMO)).toBe('noChange');
    expect(app.displayedTexts).toEqual(['切换成功']);

    let switching: Promise<unknown> | undefined;
    const release = await delayResponses(1, () => {
      switching = app.switchTo(SECOND);
    });
    // After three seconds, the user can go back from the blocked page and tap something else.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_000 });
    onTestFinished(() => void vi.useRealTimers());
    expect(await app.addAccount()).toBe('noChange');
    expect(app.displayedTexts.at(-1)).toBe('上一次操作仍在处理中，请稍候');
    release();
    expect(await switching).toBe('success');
  });
});

describe('switching to an account whose token has expired', () => {
  async function switchToExpired(code = '10002') {
    const app = await signInToBoth();
    const path = '/spot/api/common/user_info';
    // A refusal can still contain the user's ID.
    const data = code === '0' ? null : { id: DEMO };
    const refused = { status: 200, code, msg: 'refused', data, html: null };
    exchange.exchange().conditions.forcedResponses = [{ path, times: 1, ...refused }];
    const outcome = app.switchTo(DEMO);
    await expect.poll(app.currentLocation).toBe('/login');
    expect(app.displayedTexts).toEqual(['登录已过期，请重新登录']);
    return { app, outcome };
  }

  it.each([
    ['expired', '10002'],
    ['revoked', '10018'],
    ['refused with an unknown code', '109999'],
    ['accepted, but belongs to no user', '0'],
  ])('opens the sign-in page if the token is %s', async (_, code) => {
    const { app, outcome } = await switchToExpired(code);
    await signInOnPage(app, DEMO);
    expect(await outcome).toBe('success');
    expect(uids(app)).toEqual([DEMO, SECOND]);
    expect(app.currentLocation()).toBe('/main');
  });

  it('restores the last user when the sign-in page is left', async () => {
    const { app, outcome } = await switchToExpired();
    await leaveSignInPage(app);
    expect(await outcome).toBe('noChange');
    expect(await app.refreshSignedInUser()).toMatchObject({ data: { id: SECOND } });
  });

  it("leaves nobody signed in if the last user's token has expired meanwhile", async () => {
    const { app, outcome } = await switchToExpired();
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

  it('removes the saved accounts if a different account signs in on the sign-in page', async () => {
    const { app, outcome } = await switchToExpired();
    const second = app.savedAccounts()[1]?.token;
    await signInOnPage(app, THIRD);
    expect(await outcome).toBe('success');
    expect(uids(app)).toEqual([THIRD]);
    await expect.poll(() => exchange.exchange().accounts.findByToken(second)).toBeNull();
  });
});

describe('adding an account', () => {
  it('changes nothing if the sign-in page is left or the app is closed there', async () => {
    const app = await signInToBoth();
    const added = app.addAccount();
    await expect.poll(app.currentLocation).toBe('/login');
    expect((await startApp(exchange, app.vault)).currentSession().uid).toBe(SECOND);
    await leaveSignInPage(app);
    expect(await added).toBe('noChange');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });

  it('opens the home page if another tab has signed out all accounts meanwhile', async () => {
    const app = await signInToBoth();
    void app.push('/switchAccount');
    const added = app.addAccount();
    await expect.poll(app.currentLocation).toBe('/login');
    const { forgetAllAccounts } = await import('./savedAccounts');
    await forgetAllAccounts();
    await leaveSignInPage(app);
    expect(await added).toBe('needRelogin');
    expect(app.currentLocation()).toBe('/main');
  });

  it('shows a message if the account was already in the list', async () => {
    const app = await signInToBoth();
    const added = app.addAccount();
    await signInOnPage(app, DEMO);
    expect(await added).toBe('success');
    expect(app.displayedTexts).toEqual(['该账号已在列表中']);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });

  it('allows five accounts at most', async () => {
    const { memoryVault } = await import('@/platform/secureStorage');
    const pool = ['1', '2', '3', '4', '5'].map((uid) => ({ uid, token: 'x' }));
    const vault = memoryVault({ auth_account_pool: JSON.stringify(pool) });
    const app = await startApp(exchange, vault);
    expect(await app.addAccount()).toBe('reachMax');
    expect(app.displayedTexts).toEqual(['最多允许添加4个账户']);
  });

  it('is the only way to keep several accounts: a new sign-in after signing out replaces them', async () => {
    const app = await signInToBoth();
    exchange.exchange().accounts.endSessions(SECOND);
    await app.refreshSignedInUser();
    await app.signIn(THIRD);
    expect(uids(app)).toEqual([THIRD]);
  });

  it('still works after a reload of the sign-in page', async () => {
    const app = await signInToBoth();
    void app.addAccount();
    await expect.poll(app.currentLocation).toBe('/login');
    const reloaded = await startApp(exchange, app.vault);
    void reloaded.push('/login');
    await reloaded.signIn(THIRD);
    expect(uids(reloaded)).toEqual([DEMO, SECOND, THIRD]);
  });
});

describe('changed email address or phone number', () => {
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
    ['an email address', byEmail, { email: 'new@tembix.test' }, { email: 'new@tembix.test' }],
    [
      'a phone number',
      byMobile,
      { mobileNumber: '13800138000', countryCode: '86' },
      { mobile: '13800138000', countryCode: '+86' },
    ],
    [
      'the phone number of a user who has signed in by email',
      byEmail,
      { mobileNumber: '13800138000' },
      {},
    ],
  ] as const)(
    'is prefilled at the next sign-in only if the user has signed in with it: %s',
    async (_, typed, change, changedPrefill) => {
      const app = await startApp(exchange);
      const profile = () => {
        const account = exchange.exchange().accounts.find(DEMO);
        if (!account) throw new Error('The exchange has no demo account');
        return profileOf(exchange.exchange(), account);
      };
      Object.assign(profile(), { mobileNumber: '7700900123', countryCode: '+44' });
      await app.completeSignIn(exchange.signIn(DEMO), typed);
      app.lastAccount.set(typed);
      Object.assign(profile(), change);
      await app.refreshSignedInUser();
      const expected = { ...typed, ...changedPrefill };
      expect(app.lastAccount.get()).toEqual(expected);

      exchange.exchange().accounts.endSessions(DEMO);
      await app.signIn(SECOND);
      void app.switchTo(DEMO);
      await expect.poll(app.currentLocation).toBe('/login');
      const { topPage } = await import('@/navigation/stack/pageStack');
      expect(topPage()?.args.loginPrefill).toEqual(expected);
    },
  );
});

describe('removing an account', () => {
  it('removes the account from the device and signs it out at the exchange', async () => {
    const app = await signInToBoth();
    const demo = app.savedAccounts()[0]?.token;
    await app.removeAccount(DEMO);
    expect(uids(app)).toEqual([SECOND]);
    expect(app.displayedTexts).toEqual(['确定删除该账号吗？', '账号已删除']);
    await expect.poll(() => exchange.exchange().accounts.findByToken(demo)).toBeNull();
  });

  it('does nothing for the signed-in account', async () => {
    const app = await signInToBoth();
    await app.removeAccount(SECOND);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });
});

describe('signing out', () => {
  it('signs out all saved accounts, on the device and at the exchange', async () => {
    const app = await signInToBoth();
    await app.storePasswordVerifier(app.makePasswordVerifier('Tembix2026!'));
    const tokens = app.savedAccounts().map(({ token }) => token);
    await app.startSignOut();
    expect(app.currentSession()).toMatchObject({ token: null, user: null });
    expect(app.currentLocation()).toBe('/main');
    expect(app.displayedTexts.at(-1)).toBe('账号退出成功');
    expect([...(await app.vault.load())].filter(([key]) => key.startsWith('auth_'))).toEqual([]);
    for (const token of tokens) expect(exchange.exchange().accounts.findByToken(token)).toBeNull();
  });

  it('warns the user if other accounts will be signed out too', async () => {
    const app = await signInToBoth();
    await app.startSignOut();
    expect(app.displayedTexts.at(-2)).toBe(
      '确定退出账号吗？\n本设备上保存的其他账号也会一并退出。',
    );
    await app.signIn(DEMO);
    await app.startSignOut();
    expect(app.displayedTexts.at(-2)).toBe('确定退出账号吗？');
  });

  it('keeps the user signed in and shows an error if there is no connection', async () => {
    const app = await signInToBoth();
    conditions().online = false;
    await app.startSignOut();
    expect(app.displayedTexts.at(-1)).toBe('退出账号：网络请求失败');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(uids(app)).toEqual([DEMO, SECOND]);
  });

  it('marks only the accounts as signed out that the exchange has signed out, if the rest fails', async () => {
    const app = await signInToBoth();
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) =>
      String(request[0]).includes('login_out')
        ? Promise.reject(new TypeError('Failed to fetch'))
        : fetch(...request),
    );
    await app.startSignOut();
    vi.stubGlobal('fetch', fetch);
    expect(app.displayedTexts.at(-1)).toBe('退出账号：网络请求失败');
    expect(app.currentSession().uid).toBe(SECOND);
    expect(app.savedAccounts().map(({ uid, token }) => [uid, token !== ''])).toEqual([
      [DEMO, false],
      [SECOND, true],
    ]);
  });

  it('keeps the user signed in if they go back before the request is sent, and shows a message', async () => {
    const app = await signInToBoth();
    const { cancelPageBlocks: goBack } = await import('@/ui-kit/LoadingOverlay/pageBlocks');
    let signedOut: Promise<void> | undefined;
    const release = await delayResponses(1, () => {
      signedOut = app.startSignOut();
    });
    goBack();
    release();
    await signedOut;
    expect(app.displayedTexts.at(-1)).toBe('您仍处于登录状态');
    expect(await app.refreshSignedInUser()).toMatchObject({ data: { id: SECOND } });
    expect(app.savedAccounts().map(({ token }) => token !== '')).toEqual([false, true]);
  });

  const storedEntriesOf = async (app: App) =>
    [...(await app.vault.load())].filter(([, value]) => value.includes('Second'));

  it('succeeds if only the response is missing', async () => {
    const app = await signInToBoth();
    beginScenario(exchange.exchange(), 'lost answers', { path: '/spot/api/user/login_out' });
    await app.startSignOut();
    expect(app.displayedTexts.at(-1)).toBe('账号退出成功');
    expect(uids(app)).toEqual([]);
    expect(await storedEntriesOf(app)).toEqual([]);
  });

  it('waits for the result if the gateway times out before the exchange has responded', async () => {
    const app = await signInToBoth();
    const path = '/spot/api/user/login_out';
    beginScenario(exchange.exchange(), 'slow gateway', { path, seconds: 1 });
    await app.startSignOut();
    expect(app.displayedTexts.slice(-2)).toEqual([
      '退出账号：网络不稳定，正在确认结果…',
      '账号退出成功',
    ]);
    expect(uids(app)).toEqual([]);
  });

  it('deletes responses that were cached between the removal of the account and the end of the session', async () => {
    const app = await signInToBoth();
    const key = app.userResponseKey('home_quick_entries', SECOND);
    const isDone = app.signOutLocally(app.currentSession() as SignedInSession);
    expect(uids(app)).toEqual([DEMO]);
    void app.cacheResponse(key, []);
    await isDone;
    expect(app.cachedResponse(key, anything)).toBeNull();
  });

  it("succeeds even if the device's storage hangs", async () => {
    const app = await signInToBoth();
    app.vault.write = () => new Promise(() => {});
    await app.startSignOut();
    expect(app.currentSession().token).toBeNull();
  });

  it('removes all accounts after a restart if the app learns only then that the sign-out has succeeded', async () => {
    const app = await signInToBoth();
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
    expect(await storedEntriesOf(app)).toEqual([]);
  });

  it("doesn't sign out an account that has signed in meanwhile", async () => {
    const app = await signInToBoth();
    let signedOut: Promise<void> | undefined;
    const release = await delayResponses(1, () => {
      signedOut = app.startSignOut();
    });
    await app.signIn(THIRD);
    release();
    await signedOut;
    expect(await app.refreshSignedInUser()).toMatchObject({ data: { id: THIRD } });
  });
});

describe('another browser tab', () => {
  it('opens the page that requires a sign-in once the user has signed in in the first tab', async () => {
    const app = await startApp(exchange);
    const tab = await startApp(exchange, app.vault);
    tab.push('/dwTransferScreen');
    expect(tab.currentLocation()).toBe('/login');
    await app.signIn(DEMO);
    await expect.poll(tab.currentLocation).toBe('/dwTransferScreen');
  });

  it('follows a change of account and a sign-out', async () => {
    const app = await signInToBoth();
    const tab = await startApp(exchange, app.vault);
    expect(tab.currentSession().uid).toBe(SECOND);
    await app.switchTo(DEMO);
    await expect.poll(() => tab.currentSession().uid).toBe(DEMO);
    await tab.startSignOut();
    await expect.poll(() => app.currentSession().token).toBeNull();
    expect(uids(app)).toEqual([]);
  });

  it('updates a page that the browser restores from its back/forward cache', async () => {
    const browser = new EventTarget();
    vi.stubGlobal('addEventListener', browser.addEventListener.bind(browser));
    // Like a browser that blocks all storage.
    const refuse = vi.fn().mockThrow(new DOMException('insecure', 'SecurityError'));
    vi.stubGlobal('BroadcastChannel', refuse);
    const app = await signInToBoth();
    const restoredPage = await startApp(exchange, app.vault);
    await app.switchTo(DEMO);
    expect(restoredPage.currentSession().uid).toBe(SECOND);
    browser.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
    await expect.poll(() => restoredPage.currentSession().uid).toBe(DEMO);
  });
});
