/*
 * Follows accounts through sign-in, restart, rejection of the token and password checks, against
 * one test exchange that the tests share and that is reset before each of them. Handing the vault
 * of one app to the next `startApp` plays a restart of the same device. What was stored is checked
 * through the vault or such a second app, because a change applies in memory at once and reaches
 * the device later.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { memoryVault } from '@/platform/secureStorage';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import { delayResponses } from './testing/delayResponses';
import { startApp } from './testing/startApp';

const DEMO = '10000001';
const SECOND = '10000002';

let exchange: TestExchange;

beforeAll(async () => {
  exchange = await startTestExchange();
});
beforeEach(() => exchange.reset());
afterAll(() => exchange.close());

const conditions = () => exchange.exchange().conditions;

async function startSignedInApp(uid = DEMO) {
  const app = await startApp(exchange);
  await app.signIn(uid);
  return app;
}

/** Returns the user whose settings are active: stores a setting and reads the uid from its key. */
function uidOfActiveSettings(app: Awaited<ReturnType<typeof startApp>>) {
  app.writeStored('choice', 'made', 'user');
  // The uid is what follows `__u_`, so a key that ends in `__u_10000001` gives `10000001`. A key
  // without that part gives undefined.
  const storedKey = app
    .kvStore()
    .keys()
    .find((key) => key.startsWith('choice'));
  // Without this, the next call could find the key of an earlier user and report the wrong uid.
  app.kvStore().remove(storedKey ?? '');
  return storedKey?.split('__u_')[1];
}

describe('signing in', () => {
  it('is remembered after a restart, with the settings of that user', async () => {
    const app = await startSignedInApp();
    expect(app.currentSession()).toMatchObject({ uid: DEMO, user: { email: 'demo@tembix.test' } });
    expect(uidOfActiveSettings(app)).toBe(DEMO);

    const restarted = await startApp(exchange, app.vault);
    // The generation counter starts at 0 in the restarted app and restoring the session raises it
    // once, hence 1.
    expect(restarted.currentSession()).toMatchObject({ uid: DEMO, sessionGeneration: 1 });
    expect(uidOfActiveSettings(restarted)).toBe(DEMO);
    expect(await restarted.refreshSignedInUser()).toMatchObject({ code: '0' });
  });

  it("fails if the exchange doesn't know the token or can't be reached", async () => {
    const app = await startApp(exchange);
    expect(await app.completeSignIn('made-up')).toMatchObject({ code: '10002' });
    conditions().online = false;
    expect(await app.signIn()).toMatchObject({ msg: '网络请求失败' });
    expect(app.currentSession().token).toBeNull();
    // A sign-in that fails never reaches `startSession`, so it neither navigates nor replaces a
    // session.
    expect(app.currentLocation()).toBe('/main');
  });

  it('uses the sign-in that was started last, whichever response arrives first', async () => {
    const app = await startApp(exchange);
    let first: Promise<unknown> | undefined;
    // Both responses are held back, so the test decides their order. The first sign-in is attempt
    // 1, and starting the second raises `latestAttempt` to 2.
    const release = await delayResponses(1, () => {
      first = app.signIn(DEMO);
    });
    const releaseLast = await delayResponses(1, () => {
      app.signIn(SECOND);
    });
    release();
    // Attempt 1 no longer equals `latestAttempt`, so `identify` turns its successful response into
    // a load error with code -1.
    expect(await first).toMatchObject({ code: '-1', data: null });
    releaseLast();
    await expect.poll(() => app.currentSession().uid).toBe(SECOND);
  });

  it("works on a device that can't store anything", async () => {
    // Reading still works and only writes fail. The session lives in memory, so signing in
    // succeeds, but the next start finds no account to restore.
    const fullVault = { ...memoryVault(), write: () => Promise.reject(new Error('quota')) };
    const app = await startApp(exchange, fullVault);
    await app.signIn();
    expect(await app.refreshSignedInUser()).toMatchObject({ code: '0' });
    expect((await startApp(exchange, fullVault)).currentSession().token).toBeNull();
  });

  it('runs `onSignedIn` effects for each user, and ends them before those of the next user', async () => {
    const app = await startSignedInApp();
    const events: string[] = [];
    // Registered first on purpose: `run` catches the error, so the effect registered after it must
    // still be called.
    app.onSignedIn(() => {
      throw new Error('a feature that fails');
    });
    app.onSignedIn(({ uid }) => {
      events.push(`in ${uid}`);
      // The abort of the old session triggers this before `setStorageUser` switches to the next
      // user, so the settings are still those of the user who leaves.
      return () => events.push(`out ${uid} with the settings of ${uidOfActiveSettings(app)}`);
    });
    // The effect has already run once for the first user, because `onSignedIn` calls it at once
    // during a session.
    await app.signIn(SECOND);
    expect(events).toEqual([
      `in ${DEMO}`,
      `out ${DEMO} with the settings of ${DEMO}`,
      `in ${SECOND}`,
    ]);
  });
});

describe('invalid stored accounts', () => {
  // Valid as it stands; the cases below each spoil it in one way. The token contains `secret`, so
  // that a leak into the log can be recognised.
  const storedAccount = { uid: DEMO, token: 'secret-token', userInfoJson: `{"id":${DEMO}}` };

  it.each([
    ['a text that is not JSON', 'secret-token'],
    ['an object instead of a list', { ...storedAccount }],
    ['an element that is not an account', [storedAccount, 'secret-token']],
    ['an account without an ID', [{ ...storedAccount, uid: '' }]],
    ['an incomplete user record', [{ ...storedAccount, userInfoJson: '{"id":"secret-token' }]],
    ['an invalid user record', [{ ...storedAccount, userInfoJson: '{"regTime":"secret-token"}' }]],
    ['the user record of another account', [{ ...storedAccount, userInfoJson: '{"id":"77"}' }]],
  ])(
    'starts signed out, logs no secrets and allows a new sign-in after loading %s',
    async (_name, pool) => {
      const errorLog = vi.spyOn(console, 'error').mockImplementation(() => {});
      // A string is stored as it is, to get text that can't be parsed. The other cases are valid
      // JSON with the wrong content.
      const vault = memoryVault({
        auth_account_pool: typeof pool === 'string' ? pool : JSON.stringify(pool),
        auth_active_user_id: DEMO,
      });
      const app = await startApp(exchange, vault);
      // Generation 1 instead of the initial 0 shows that the start has passed through
      // `endSession`.
      expect(app.currentSession()).toMatchObject({ token: null, sessionGeneration: 1 });
      expect(JSON.stringify(errorLog.mock.calls)).not.toContain('secret');
      errorLog.mockRestore();
      await app.signIn();
      // The new sign-in must also have overwritten the invalid list, or this restart would fail to
      // restore it.
      expect((await startApp(exchange, vault)).currentSession().uid).toBe(DEMO);
    },
  );

  it('accepts a uid and a balance that are stored as numbers', async () => {
    const vault = memoryVault({
      auth_account_pool: JSON.stringify([
        { ...storedAccount, uid: Number(DEMO), balanceUsdt: 12.5 },
      ]),
      auth_active_user_id: DEMO,
    });
    const app = await startApp(exchange, vault);
    expect(app.currentSession().user?.id).toBe(DEMO);
    // Numbers become text while reading: 12.5 turns into `12.5`. The uid has to be text too, since
    // it is compared strictly with the active one.
    expect(app.savedAccounts()).toMatchObject([{ uid: DEMO, balanceUsdt: '12.5' }]);
  });
});

describe('a rejected token', () => {
  it('ends the session, opens the sign-in page and stays rejected after a restart', async () => {
    const app = await startSignedInApp();
    // The app doesn't notice this by itself; the request that follows brings the rejection.
    exchange.exchange().accounts.endSessions(DEMO);
    await app.refreshSignedInUser();
    expect(app.currentSession()).toMatchObject({ token: null, uid: null, user: null });
    expect(app.currentLocation()).toBe('/login');
    // The account stays in the list with an empty token, so the user can pick it and sign in
    // again.
    expect(app.savedAccounts()).toMatchObject([{ uid: DEMO, token: '' }]);
    await expect.poll(() => app.displayedTexts.at(-1)).toBe('登录已过期，请重新登录');
    expect((await startApp(exchange, app.vault)).currentSession().token).toBeNull();
  });

  it('deletes all data of all accounts if the exchange has closed the session', async () => {
    const app = await startSignedInApp();
    await app.storePasswordVerifier(app.makePasswordVerifier('Correct horse 1'));
    // Proves that the uid is in the vault beforehand. Otherwise the final check could pass without
    // anything having been deleted.
    expect(JSON.stringify([...(await app.vault.load())])).toContain(DEMO);
    const path = '/spot/api/common/user_info';
    const closed = { status: 200, code: '10018', msg: 'closed', data: null, html: null };
    conditions().forcedResponses = [{ path, times: 1, ...closed }];
    expect(await app.refreshSignedInUser()).toMatchObject({ code: '10018' });
    expect(app.currentSession()).toMatchObject({ token: null, user: null });
    expect(app.currentLocation()).toBe('/login');
    // The list in memory is empty at once, while deletion from the vault takes longer and has to
    // be polled.
    expect(app.savedAccounts()).toEqual([]);
    const storedData = async () => JSON.stringify([...(await app.vault.load())]);
    await expect.poll(storedData).not.toContain(DEMO);
  });

  it("doesn't end a newer session of the same user if the response is late", async () => {
    const app = await startSignedInApp();
    exchange.exchange().accounts.endSessions(DEMO);
    const old = app.currentSession();
    await app.signIn(DEMO);
    const { sessionPort } = await import('@/net/http/ports');
    // Reports a token as rejected and returns whether it was that of the current session.
    const refuse = ({ credentialGeneration, token }: typeof old) =>
      sessionPort().expireSessionCredential(credentialGeneration, token ?? '', DEMO);

    // The new sign-in has given the session another generation, so the late refusal no longer
    // matches it.
    expect(refuse(old)).toBe(false);
    // The exchange can issue the same token again. Only the generation differs.
    expect(
      refuse({ ...app.currentSession(), credentialGeneration: old.credentialGeneration }),
    ).toBe(false);
    expect(await app.refreshSignedInUser()).toMatchObject({ code: '0' });
    // Counterpart to the refusals above: with the current token and generation, the session does
    // end.
    expect(refuse(app.currentSession())).toBe(true);
  });
});

it('stores only a verifier of the login password, which is valid only for the account that typed it', async () => {
  const app = await startSignedInApp();
  expect(await app.checkLoginPassword('')).toBe(false);
  await app.storePasswordVerifier(app.makePasswordVerifier('Correct horse 1'));
  expect(await app.checkLoginPassword('Correct horse 1')).toBe(true);
  expect(await app.checkLoginPassword('correct horse 1')).toBe(false);
  // Searches for a fragment, so that the password is found even if it is stored inside a longer
  // text.
  expect(JSON.stringify([...(await app.vault.load())])).not.toContain('horse');
  await app.signIn(SECOND);
  // The verifier is stored under a key that includes the uid, so the second user has none to
  // compare with.
  expect(await app.checkLoginPassword('Correct horse 1')).toBe(false);
});

it('accepts no password after five wrong ones, even after a restart, until the next sign-in with a password', async () => {
  const app = await startSignedInApp();
  const store = (device: typeof app) =>
    device.storePasswordVerifier(device.makePasswordVerifier('Right one 1'));
  await store(app);
  // Three of the five attempts are used up here, which leaves 2 for the restarted app.
  for (const remaining of [4, 3, 2]) {
    expect(await app.checkLoginPassword('a guess')).toBe(false);
    expect(app.passwordAttemptsLeft()).toBe(remaining);
  }
  const restarted = await startApp(exchange, app.vault);
  for (const guess of ['Right one 2', 'Right one 3']) await restarted.checkLoginPassword(guess);
  expect(restarted.canCheckLoginPassword()).toBe(false);
  // Even the right password is refused once no attempts are left.
  expect(await restarted.checkLoginPassword('Right one 1')).toBe(false);
  // This app last saw 2 attempts left, so it has to respect the guesses made in the other one.
  expect(await app.checkLoginPassword('Right one 1')).toBe(false);
  await store(restarted);
  expect(await restarted.checkLoginPassword('Right one 1')).toBe(true);
});

it("doesn't accept a password that was changed elsewhere, however the user signs in again", async () => {
  const app = await startSignedInApp();
  await app.storePasswordVerifier(app.makePasswordVerifier('Old password 1'));
  exchange.exchange().accounts.endSessions(DEMO);
  await app.refreshSignedInUser();
  expect(app.currentSession().token).toBeNull();
  await app.signIn(DEMO);
  expect(await app.checkLoginPassword('Old password 1')).toBe(false);
  // False means that there is no verifier left to check against, not just that the old password
  // was wrong.
  expect(app.canCheckLoginPassword()).toBe(false);
});

it('deletes the password verifier at each new sign-in, but not when switching to a saved account', async () => {
  const app = await startSignedInApp();
  const store = () => app.storePasswordVerifier(app.makePasswordVerifier('Old password 1'));
  await store();
  // Not awaited yet, because the sign-in below takes place while the account is being added.
  const added = app.addAccount();
  await expect.poll(app.currentLocation).toBe('/login');
  await app.signIn(SECOND);
  app.returnToPageBefore('/login');
  await added;
  await app.switchTo(DEMO);
  // The sign-in of the second user removed only the verifier under that user's own key, and
  // switching back removes none.
  expect(app.canCheckLoginPassword()).toBe(true);
  // The password may have been reset on the sign-in page, before a sign-in with a passkey.
  await app.signIn(DEMO);
  expect(app.canCheckLoginPassword()).toBe(false);
});
