/*
 * Tests the security settings through HTTP requests to a test exchange, and reads or prepares
 * state directly on that exchange. A table of changes drives one shared test, which tries wrong
 * codes first, then the correct ones, then the pause of withdrawals. Separate tests cover code
 * reuse, sessions, linked accounts, account deletion and the sign-in history. Before each test the
 * server is reset and a new session token is stored, which the request helper sends by default.
 * Time moves on the exchange's clock, so pauses and locks expire without waiting.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { DAY } from '@/lib/dates';
import { DEMO_PASSWORD } from '../../accounts';
import { refusals } from '../../http/refusals';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';
import {
  authenticatorCode,
  authenticatorSecret,
  bindAuthenticator,
  currentAuthenticatorCode,
} from '../auth/authenticator';
import { beginDeposit } from '../deposits/Deposit';
import { profileOf } from '../session';
import { savePasskeys } from './passkeys/webAuthn';

const PARAMETER_ERROR = '10001';
const WITHDRAWALS_PAUSED = '101169';

/**
 * Authenticator secret that addAuthenticator binds. currentCode computes codes from it unless it
 * is given another key.
 */
const SECRET = 'JBSWY3DPEHPK3PXP';
const NEW_EMAIL = 'new.address@tembix.test';
const NEW_MOBILE = { countryCode: '+44', mobileNumber: '7700900123' };

let server: TestExchange;
let token: string;
beforeAll(async () => {
  server = await startTestExchange();
});
// The order matters: the token has to come from a sign-in after the reset. This also undoes the
// changes of token that some tests make.
beforeEach(() => {
  server.reset();
  token = server.signIn();
});
afterAll(() => server.close());

/**
 * The default for sessionToken is evaluated at each call, so assigning token switches the account
 * for all later requests. Returns the parsed body, and leaves it to the caller to check its code.
 */
async function request(path: string, body: object = {}, sessionToken = token) {
  const response = await fetch(server.url + path, {
    method: 'POST',
    headers: {
      'content-type': 'application/json',
      language: 'en-US',
      'raduvaza-token': sessionToken,
    },
    body: JSON.stringify(body),
  });
  return response.json();
}

/**
 * Looks the account up at each call, so that nothing from before a reset is kept.
 */
const account = () => {
  const found = server.exchange().accounts.find('10000001');
  if (!found) throw new Error('The demo account is missing');
  return found;
};
const profile = () => profileOf(server.exchange(), account());
const addPhone = () => beginScenario(server.exchange(), 'phone number', {});
const addAuthenticator = () => bindAuthenticator(server.exchange(), account(), SECRET);
/**
 * Uses the exchange's clock, not the real time, so the code still fits after a test has advanced
 * the clock.
 */
const currentCode = (secret = SECRET) => authenticatorCode(secret, server.exchange().now());
/**
 * Each call fetches a new captcha. Its fields are meant to be spread into a request body.
 */
const captcha = async () => ({ ...(await request('/captcha/pass')).data, verificationType: '2' });
/**
 * True only for this one code. Any other answer, even another error, counts as not paused.
 */
const isPaused = async () =>
  (await request('/spot/api/finance/check_user_withdraw_locked')).code === WITHDRAWALS_PAUSED;

/** Requests a code as the app does, and returns the code that was sent. */
async function codeFor(channel: 'email' | 'sms', operationType: string | number, more = {}) {
  const { codes } = server.exchange();
  // The new code is found by comparing the valid codes before and after the request. The
  // comparison is by identity, so an older code with the same digits isn't mistaken for it.
  const before = codes.validCodes();
  const body = { operationType, ...more };
  const response = await request(`/spot/api/v4/common/${channel}ValidCode`, body);
  expect(response).toMatchObject({ code: '0' });
  return codes.validCodes().find((code) => !before.includes(code))?.code ?? '';
}
const codeForNewEmail = () => codeFor('email', 2, { email: NEW_EMAIL });
/**
 * This endpoint calls the number "mobile", while the one that saves it expects "mobileNumber" as
 * in NEW_MOBILE.
 */
const codeForNewMobile = () =>
  codeFor('sms', '2', { token, countryCode: '+44', mobile: NEW_MOBILE.mobileNumber });

/**
 * One row of the table below: a request that changes a security setting, and what the shared test
 * needs to know about it.
 */
interface Change {
  readonly name: string;
  readonly path: string;
  /** Sets up what the account needs for the change. */
  readonly prepare?: () => unknown;
  /**
   * A function, because the codes can be requested only after the server is reset and prepare has
   * run. The shared test calls it once and reuses the result for all its attempts.
   */
  readonly body: () => Promise<object>;
  /** Fields that must be correct. The test replaces each of them with a wrong value. */
  readonly requiredFields: readonly string[];
  /**
   * Whether withdrawals are expected to be locked for a day after the change.
   */
  readonly pausesWithdrawals: boolean;
  /**
   * Reads the state of the exchange after the accepted request, to show that the change took
   * effect.
   */
  readonly isDone: () => unknown;
}

const changes: readonly Change[] = [
  {
    name: 'change the email address',
    path: '/spot/api/user/email_update',
    // The codes by text message and from the authenticator below exist only if the account has
    // both.
    prepare: () => [addPhone(), addAuthenticator()],
    // The two email codes differ in address and type: type 2 goes to the new address, type 15 to
    // the current one.
    body: async () => ({
      email: NEW_EMAIL,
      emailNewValidCode: await codeForNewEmail(),
      emailOldValidCode: await codeFor('email', '15'),
      smsValidCode: await codeFor('sms', '15'),
      googleCode: currentCode(),
    }),
    requiredFields: ['emailNewValidCode', 'emailOldValidCode', 'smsValidCode', 'googleCode'],
    pausesWithdrawals: true,
    isDone: () => profile().email === NEW_EMAIL,
  },
  {
    name: 'add a first phone number without an authenticator',
    path: '/spot/api/geetest/v4/user/opt/mobile_bind_save',
    // Without an authenticator, a code sent to the account's email address confirms the change.
    body: async () => ({
      ...(await captcha()),
      ...NEW_MOBILE,
      smsAuthCode: await codeForNewMobile(),
      emailValidCode: await codeFor('email', '15'),
    }),
    requiredFields: ['smsAuthCode', 'emailValidCode'],
    pausesWithdrawals: true,
    isDone: () => profile().mobileNumber === NEW_MOBILE.mobileNumber,
  },
  {
    name: 'add a first phone number with an authenticator',
    path: '/spot/api/geetest/v4/user/opt/mobile_bind_save',
    prepare: addAuthenticator,
    // With an authenticator, its code takes the place of the email code in the row above.
    body: async () => ({
      ...(await captcha()),
      ...NEW_MOBILE,
      smsAuthCode: await codeForNewMobile(),
      googleCode: currentCode(),
    }),
    requiredFields: ['smsAuthCode', 'googleCode'],
    pausesWithdrawals: true,
    isDone: () => profile().mobileNumber === NEW_MOBILE.mobileNumber,
  },
  {
    name: 'turn off verification by text message',
    path: '/spot/api/user/close_mobile_verify',
    prepare: () => [addPhone(), addAuthenticator()],
    body: async () => ({
      ...(await captcha()),
      smsValidCode: await codeFor('sms', '14'),
      googleCode: currentCode(),
    }),
    requiredFields: ['smsValidCode', 'googleCode'],
    pausesWithdrawals: true,
    isDone: () => profile().isOpenMobileCheck === 0,
  },
  {
    name: 'turn on verification by text message',
    path: '/spot/api/user/open_mobile_verify',
    // Switches the setting off first. Otherwise isDone could be true before the request was sent.
    prepare: () => {
      addPhone();
      profile().isOpenMobileCheck = 0;
    },
    // No code is needed, so the shared test makes no wrong attempts and goes straight to the
    // accepted request.
    body: async () => ({}),
    requiredFields: [],
    pausesWithdrawals: false,
    isDone: () => profile().isOpenMobileCheck === 1,
  },
  {
    name: 'add a first authenticator',
    path: '/spot/api/user/google_verify',
    // The server generates the key, so the code is computed from that key and not from SECRET.
    body: async () => {
      const { googleKey } = (await request('/spot/api/user/toopen_google_authenticator')).data;
      return { googleKey, googleCode: currentCode(googleKey), loginPwd: DEMO_PASSWORD };
    },
    requiredFields: ['googleKey', 'googleCode', 'loginPwd'],
    pausesWithdrawals: false,
    isDone: () => profile().googleStatus === 1,
  },
  {
    name: 'replace the authenticator',
    path: '/spot/api/user/reset_google_verify',
    prepare: addAuthenticator,
    // Needs a code from each authenticator: newGoogleCode from the key just generated, googleCode
    // from the one bound by prepare.
    body: async () => {
      const { googleKey } = (await request('/spot/api/user/create_google_key')).data;
      return {
        ...(await captcha()),
        newGoogleKey: googleKey,
        newGoogleCode: currentCode(googleKey),
        googleCode: currentCode(),
      };
    },
    requiredFields: ['newGoogleKey', 'newGoogleCode', 'googleCode'],
    pausesWithdrawals: true,
    isDone: () => authenticatorSecret(server.exchange(), account()) !== SECRET,
  },
  {
    name: 'remove the authenticator',
    path: '/spot/api/user/close_google_verify',
    prepare: () => [addPhone(), addAuthenticator()],
    // The same fields as for turning off text messages, but the code has type 26 instead of 14.
    body: async () => ({
      ...(await captcha()),
      smsValidCode: await codeFor('sms', '26'),
      googleCode: currentCode(),
    }),
    requiredFields: ['smsValidCode', 'googleCode'],
    pausesWithdrawals: true,
    isDone: () => profile().googleStatus === 0,
  },
  {
    name: 'change the login password',
    path: '/spot/api/user/password_update',
    // Both are preconditions: changePassword refuses an account that lacks either, before it looks
    // at any code.
    prepare: () => [addPhone(), addAuthenticator()],
    body: async () => ({
      loginPword: DEMO_PASSWORD,
      newLoginPword: 'Another2026',
      smsAuthCode: await codeFor('sms', '5'),
      googleCode: currentCode(),
    }),
    requiredFields: ['loginPword', 'smsAuthCode', 'googleCode'],
    pausesWithdrawals: true,
    isDone: () => server.exchange().accounts.hasPassword('10000001', 'Another2026'),
  },
  {
    name: 'turn on quick withdrawals',
    path: '/web/api/v1/withdraw/config/fast_withdraw',
    prepare: addAuthenticator,
    // The limit must be one of QUICK_LIMITS, or the request would fail before the authenticator
    // code is checked.
    body: async () => ({
      fastWithdrawSwitch: 1,
      withdrawValuationPerTimeLimit: '200',
      googleCode: currentCode(),
    }),
    requiredFields: ['googleCode'],
    pausesWithdrawals: false,
    isDone: () => true,
  },
];

/**
 * Six zeros have the form of a code, so they test its value and not just its format. For the two
 * password fields "x" serves as the wrong password.
 */
const wrongValueFor = (name: string) =>
  name === 'loginPword' || name === 'loginPwd' ? 'x' : '000000';

// Each row becomes a pair of name and change, because %s in the title takes the first element.
describe.each(changes.map((change) => [change.name, change] as const))(
  'the request to %s',
  (_, { path, prepare, body, requiredFields, pausesWithdrawals, isDone }) => {
    // The order is essential: the wrong attempts come first and must leave the codes valid, since
    // the accepted request then sends the same ones.
    it('refuses wrong codes, and pauses withdrawals for a day after a sensitive change', async () => {
      prepare?.();
      const correct: Record<string, unknown> = { ...(await body()) };
      // Makes one attempt per field, with only that field wrong. No row has more than four, so the
      // lock that follows five wrong authenticator codes isn't reached.
      for (const name of requiredFields) {
        // Each captcha is valid for one attempt.
        const fresh = correct.pass_token ? await captcha() : {};
        // The wrong value is spread last, so it replaces the correct one. The new captcha replaces
        // only the captcha fields.
        const wrong = { ...correct, ...fresh, [name]: wrongValueFor(name) };
        expect((await request(path, wrong)).code, name).not.toBe('0');
      }
      // Applies only to rows whose body has a captcha. The captcha in correct hasn't been sent so
      // far: the loop used new ones and this attempt sends "none", so it's still good for the
      // accepted request.
      if (correct.pass_token) {
        expect((await request(path, { ...correct, pass_token: 'none' })).code).not.toBe('0');
      }
      // None of the refused attempts may have paused withdrawals.
      expect(await isPaused()).toBe(false);
      // The correct codes are still valid, although they were sent together with a wrong one.
      expect(await request(path, correct)).toMatchObject({ code: '0' });
      expect(isDone()).toBe(true);
      expect(await isPaused()).toBe(pausesWithdrawals);
      // The pause must be over after exactly one day. For rows without a pause this changes
      // nothing.
      server.exchange().clock.advance(DAY);
      expect(await isPaused()).toBe(false);
    });
  },
);

it('sets a new phone number only after a code from the old one, and accepts that code again after a typo in another code', async () => {
  addPhone();
  addAuthenticator();
  const path = '/spot/api/geetest/v4/user/opt/mobile_bind_save';
  // The smsAuthCode here was sent to the new number. The one requested further down goes to the
  // old number.
  const correct = {
    ...NEW_MOBILE,
    smsAuthCode: await codeForNewMobile(),
    googleCode: currentCode(),
  };
  // The captcha is new for each attempt, and body comes last so that a test can replace a single
  // field.
  const save = async (body: object) => request(path, { ...correct, ...(await captcha()), ...body });
  // All the codes are correct here. The request is refused because the old number hasn't been
  // verified yet.
  expect(await save({})).toMatchObject({ code: refusals.tookTooLong().code });

  const smsAuthCode = await codeFor('sms', '3');
  const verifyOldNumber = (code: string) =>
    request('/spot/api/user/opt/unused_mobile_check', { smsAuthCode: code });
  expect(await verifyOldNumber('000000')).toMatchObject({ code: refusals.wrongCode().code });
  expect(await verifyOldNumber(smsAuthCode)).toMatchObject({ code: '0' });
  // A typo in the code for the new number. The code for the old number must be accepted once more
  // after this, and the final request must succeed with the original codes.
  expect(await save({ smsAuthCode: '000000' })).toMatchObject({ code: refusals.wrongCode().code });
  expect(await verifyOldNumber(smsAuthCode)).toMatchObject({ code: '0' });
  expect(await save({})).toMatchObject({ code: '0' });
  expect(profile()).toMatchObject(NEW_MOBILE);
});

it('sends no code to an email address that is taken, and refuses codes that another account has requested', async () => {
  const codeRequest = { operationType: '2', email: 'second@tembix.test' };
  // The address belongs to the second demo account, so the request is refused before a code is
  // sent.
  expect(await request('/spot/api/v4/common/emailValidCode', codeRequest)).toMatchObject({
    code: refusals.contactTaken().code,
  });
  // The code is bound to the account that requested it: bindingCodePurpose gives "2 of 10000001"
  // here, but "2 of 10000002" for the second account.
  const codeOfFirstAccount = await codeForNewEmail();
  const body = {
    email: NEW_EMAIL,
    emailNewValidCode: codeOfFirstAccount,
    emailOldValidCode: '000000',
  };
  // Passed to request explicitly, so token still belongs to the first account.
  const second = server.signIn('10000002');
  expect(await request('/spot/api/user/email_update', body, second)).toMatchObject({
    code: refusals.codeExpired().code,
  });
});

it('refuses an authenticator key that was generated for another account', async () => {
  // The second account requests the key, and the first one then tries to bind it.
  const response = await request(
    '/spot/api/user/toopen_google_authenticator',
    {},
    server.signIn('10000002'),
  );
  const { googleKey } = response.data;
  // Code and password are both correct, so the refusal can only come from the key.
  const body = { googleKey, googleCode: currentCode(googleKey), loginPwd: DEMO_PASSWORD };
  expect(await request('/spot/api/user/google_verify', body)).toMatchObject({
    code: refusals.tookTooLong().code,
  });
});

describe('authenticator code', () => {
  // Quick withdrawals suit these tests because the authenticator code is the only code that the
  // request needs.
  const save = (googleCode: string) =>
    request('/web/api/v1/withdraw/config/fast_withdraw', {
      fastWithdrawSwitch: 1,
      withdrawValuationPerTimeLimit: '200',
      googleCode,
    });

  it('is valid for one change only', async () => {
    addAuthenticator();
    const code = currentCode();
    expect(await save(code)).toMatchObject({ code: '0' });
    expect(await save(code)).toMatchObject({ code: refusals.usedAuthenticatorCode().code });
    // The clock hasn't moved, so currentCode would return the used code again. This helper gives
    // one that is still accepted.
    expect(await save(currentAuthenticatorCode(server.exchange(), account()))).toMatchObject({
      code: '0',
    });
  });

  it('is refused for five minutes after five wrong attempts, even if it is correct', async () => {
    addAuthenticator();
    // The fifth wrong attempt still gets the ordinary error. Only the sixth request meets the
    // lock, although its code is correct.
    for (let attempt = 0; attempt < 5; attempt++) {
      expect(await save('none')).toMatchObject({ code: refusals.wrongAuthenticatorCode().code });
    }
    expect(await save(currentCode())).toMatchObject({
      code: refusals.tooManyAuthenticatorCodes().code,
    });
    // 5 × 60,000 ms are five minutes. The code is computed again afterwards, because it depends on
    // the clock.
    server.exchange().clock.advance(5 * 60_000);
    expect(await save(currentCode())).toMatchObject({ code: '0' });
  });
});

it('ends all other sessions when the password changes', async () => {
  // A second session of the same account. The change below is sent with token, which is the
  // session that must survive.
  const otherSession = server.signIn();
  const change = changes.find(({ name }) => name === 'change the login password') as Change;
  change.prepare?.();
  await request(change.path, await change.body());
  expect(await request('/spot/api/common/user_info', {}, otherSession)).toMatchObject({
    code: refusals.signedOut().code,
  });
  expect(await request('/spot/api/common/user_info')).toMatchObject({ code: '0' });
});

describe('linked accounts', () => {
  // Creates the pending flow directly instead of signing in with Google. It has no uid, because
  // the outside account isn't linked to anyone yet.
  const beginLink = () =>
    server.exchange().flows.begin({
      kind: 'thirdPartyAccount',
      uid: null,
      contact: { email: null, mobile: null },
      details: { service: 'google', id: 'g-1', email: 'lin@outside.test', name: 'Lin' },
    });
  const linkAccount = (body: object) => request('/customer/api/user/third/account/bind', body);

  it('links and unlinks an account only with the required codes', async () => {
    addAuthenticator();
    const accepted = (await request('/customer/api/user/verify/type')).data;
    // With an authenticator bound, the only accepted type combines both codes. The number 81 is
    // the operationType for requesting the email code.
    expect(accepted).toEqual({
      verifyType: ['GOOGLE_EMAIL'],
      emailVerifyType: 81,
      smsVerifyType: 81,
    });
    const shared = { accountTypeEnum: 'GOOGLE', verifyType: 'GOOGLE_EMAIL' };
    const link = { ...shared, pendingToken: beginLink() };
    const codes = { googleValidCode: currentCode(), emailValidCode: await codeFor('email', 81) };
    // Both codes are correct, but the type isn't among the accepted ones.
    expect(await linkAccount({ ...link, ...codes, verifyType: 'EMAIL' })).toMatchObject({
      code: PARAMETER_ERROR,
    });
    // The same email code and pending token are sent again in the next request, so this failure
    // must not use them up.
    expect(await linkAccount({ ...link, ...codes, googleValidCode: '1' })).toMatchObject({
      code: refusals.wrongAuthenticatorCode().code,
    });
    expect(await linkAccount({ ...link, ...codes })).toMatchObject({ code: '0' });
    expect((await request('/customer/api/user/bind/account')).data[0]).toMatchObject({
      thirdLoginType: 'GOOGLE',
      binding: true,
      account: 'Lin',
    });

    // Linking has used up the first codes, so unlinking needs new ones.
    const newCodes = {
      googleValidCode: currentAuthenticatorCode(server.exchange(), account()),
      emailValidCode: await codeFor('email', 81),
    };
    const unlink = { ...shared, ...newCodes, uid: '10000001' };
    expect(await request('/customer/api/user/third/account/unbind', unlink)).toMatchObject({
      code: '0',
    });
  });

  it('refuses to link an account by passkey without a valid token', async () => {
    // A minimal entry is enough to give the account a passkey, because no signature is verified in
    // this test.
    savePasskeys(server.exchange(), account(), [{ id: 1, credential: { id: 'x' } } as never]);
    const link = { accountTypeEnum: 'GOOGLE', verifyType: 'PASS_KEY', pendingToken: beginLink() };
    // Without a token the request is malformed. With an unknown one it's treated like a flow that
    // has expired.
    expect(await linkAccount(link)).toMatchObject({ code: PARAMETER_ERROR });
    expect(await linkAccount({ ...link, token: 'made up' })).toMatchObject({
      code: refusals.tookTooLong().code,
    });
  });
});

describe('account deletion', () => {
  const NEW_USER = 'new@tembix.test';
  const deleteAccount = (body: object) => request('/spot/api/user/deleteAccount', body);

  it('is refused while the account has funds or a pending deposit', async () => {
    const conditions = (await request('/spot/api/cancellation/verification')).data;
    // A value of 1 means that the condition is met. The demo account has funds, so verifyAssets is
    // 0.
    expect(conditions).toMatchObject({ verifyAssets: 0, verifyLeverOrder: 1 });
    // The code is correct, so the refusal comes from the unmet condition.
    expect(await deleteAccount({ emailAuthCode: await codeFor('email', '30') })).toMatchObject({
      code: refusals.notDeletable().code,
    });

    beginScenario(server.exchange(), 'new user', {});
    // From here on request acts for the new user, who has no funds yet.
    token = server.signIn('10000009');
    expect((await request('/spot/api/cancellation/verification')).data.verifyAssets).toBe(1);
    // The deposit is only begun, not credited, and already blocks deletion.
    beginDeposit(server.exchange(), { email: NEW_USER, coin: 'USDT', amount: '500' });
    expect((await request('/spot/api/cancellation/verification')).data.verifyAssets).toBe(0);
  });

  it('requires a correct code, and blocks the email address for new registrations', async () => {
    beginScenario(server.exchange(), 'new user', {});
    token = server.signIn('10000009');
    const emailAuthCode = await codeFor('email', '30');
    // The wrong code must not use up the correct one, which the next request sends.
    expect(await deleteAccount({ emailAuthCode: '000000' })).toMatchObject({
      code: refusals.wrongCode().code,
    });
    expect(await deleteAccount({ emailAuthCode })).toMatchObject({ code: '0' });
    expect(await request('/spot/api/common/user_info')).toMatchObject({
      code: refusals.signedOut().code,
    });
    // Uses the address of the deleted account with a new captcha, so only the block on the address
    // can cause this refusal.
    const registration = { ...(await captcha()), email: NEW_USER, loginPword: 'Another2026' };
    expect(
      await request('/spot/api/geetest/v4/user/reg_email_chk_info', registration),
    ).toMatchObject({
      code: refusals.accountDeleted().code,
    });
  });
});

it('returns the sign-ins in pages, newest first', async () => {
  const page = async (number: number) =>
    (await request('/spot/api/security/login_history', { page: number, pageSize: 10 })).data;
  const first = await page(1);
  // With 24 sign-ins, 24 / 10 rounded up makes page 3 the last one, and it holds 24 % 10 = 4
  // entries. The remainder is the length of the last page only if the count isn't a multiple of
  // ten.
  const last = await page(Math.ceil(first.count / 10));
  expect(first.historyLoginList).toHaveLength(10);
  expect(last.historyLoginList).toHaveLength(first.count % 10);
  const [{ formatLgInTimeMillis: newest }] = first.historyLoginList;
  expect(newest).toBeGreaterThan(last.historyLoginList[0].formatLgInTimeMillis);
});
