import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { DEMO_PASSWORD } from '../../accounts';
import { startTestExchange, type TestExchange } from '../../testing';
import { authenticatorCode } from './authenticator';

const EMAIL = 'demo@tembix.test';
const PHONE = { countryCode: '+86', mobileNumber: '13800138000' };
const start = Date.UTC(2026, 0, 5, 8);

let server: TestExchange;
let time = start;
const printed: string[] = [];

beforeAll(async () => {
  server = await startTestExchange({ now: () => time, print: (line) => printed.push(line) });
});
beforeEach(() => {
  time = start;
  server.reset();
});
afterAll(() => server.close());

async function request(path: string, body: object = {}) {
  const response = await fetch(server.url + path, {
    method: 'POST',
    headers: { 'content-type': 'application/json', language: 'en-US' },
    body: JSON.stringify(body),
  });
  return response.json();
}

async function requestWithCaptcha(path: string, body: object) {
  const captcha = (await request('/captcha/pass')).data;
  return request(`/spot/api/geetest/v4/user/${path}`, {
    ...captcha,
    verificationType: '2',
    ...body,
  });
}

const signIn = (account: object, loginPword: string) =>
  requestWithCaptcha('login_in', { token: true, nc: null, loginPword, ...account });

const confirm = (token: string, type: string, authCode: string) =>
  request('/spot/api/auth/v2/user/confirm_login', { token, type, authCode });

/**
 * Returns the code. `purpose` is "1" for a registration, "3" for a password reset, "4" for a
 * sign-in.
 */
function sendCode(to: string, purpose: string): string {
  const { codes } = server.exchange();
  codes.send(to, purpose);
  return codes.validCodes().find((code) => code.to === to && code.purpose === purpose)?.code ?? '';
}

it('activates the token of a sign-in only after the correct verification code', async () => {
  const { data } = await signIn({ mobileNumber: EMAIL, countryCode: null }, DEMO_PASSWORD);
  expect(data.type).toBe('0');
  expect(server.exchange().accounts.findByToken(data.token)).toBeNull();
  const code = sendCode(EMAIL, '4');
  expect(await confirm(data.token, 'google', code)).toMatchObject({ code: '10001' });
  expect(await confirm(data.token, 'email', code)).toMatchObject({ code: '0' });
  expect(server.exchange().accounts.findByToken(data.token)?.email).toBe(EMAIL);
  expect(printed.at(-1)).toBe(`To ${EMAIL}: your account was signed in to on a new device`);
});

it('requires the authenticator code if the account has an authenticator', async () => {
  await request('/sandbox/scenario', { name: 'authenticator' });
  const { data } = await signIn({ mobileNumber: EMAIL, countryCode: null }, DEMO_PASSWORD);
  expect(data.type).toBe('1');
  expect(await confirm(data.token, 'google', '000000')).toMatchObject({ code: '10214' });
  const { authenticators } = (await request('/sandbox/scenario', { name: 'authenticator' })).data;
  expect(await confirm(data.token, 'google', authenticators[0].code)).toMatchObject({ code: '0' });
});

it('generates the authenticator codes of RFC 6238', () => {
  // Test vector of RFC 6238, appendix B: the secret "12345678901234567890" in Base32.
  const secret = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ';
  expect(authenticatorCode(secret, 59_000)).toBe('287082');
  expect(authenticatorCode(secret, 20_000_000_000_000)).toBe('353130');
});

it('locks an account for two hours after five wrong passwords', async () => {
  const account = { mobileNumber: EMAIL, countryCode: null };
  for (const remaining of [4, 3, 2, 1]) {
    expect((await signIn(account, 'Wrong2026')).msg).toContain(`left: ${remaining}`);
  }
  expect(await signIn(account, 'Wrong2026')).toMatchObject({ code: '10216' });
  expect(await signIn(account, DEMO_PASSWORD)).toMatchObject({ code: '10216' });
  time += 121 * 60_000;
  expect(await signIn(account, DEMO_PASSWORD)).toMatchObject({ code: '0' });
});

it('accepts a captcha only once', async () => {
  const captcha = { ...(await request('/captcha/pass')).data, verificationType: '2' };
  const body = { ...captcha, mobileNumber: EMAIL, loginPword: DEMO_PASSWORD };
  const path = '/spot/api/geetest/v4/user/login_in';
  expect(await request(path, body)).toMatchObject({ code: '0' });
  expect(await request(path, body)).toMatchObject({ code: '10213' });
});

it('registers a phone number only once, and rejects an expired code', async () => {
  const registration = { ...PHONE, loginPword: 'Secret2026', newPassword: 'Secret2026' };
  const isRegistered = () =>
    request('/spot/api/user/checkMobileIsExist', {
      countryCode: '+86',
      mobile: PHONE.mobileNumber,
    });
  expect((await isRegistered()).data.hasReg).toBe(false);
  const { data } = await requestWithCaptcha('reg_mobile_chk_info', registration);
  const { data: second } = await requestWithCaptcha('reg_mobile_chk_info', registration);
  const expiredCode = sendCode('+86 13800138000', '1');
  time += 6 * 60_000;
  const body = { token: data.token, smsCode: expiredCode };
  const path = '/spot/api/auth/v2/user/reg_mobile_confirm';
  expect(await request(path, body)).toMatchObject({ code: '10211' });
  const { data: session } = await request(path, {
    ...body,
    smsCode: sendCode('+86 13800138000', '1'),
  });
  expect(server.exchange().accounts.findByToken(session.token)?.mobile?.number).toBe('13800138000');
  expect((await isRegistered()).data.hasReg).toBe(true);
  expect(await requestWithCaptcha('reg_mobile_chk_info', registration)).toMatchObject({
    code: '10218',
  });
  const smsCode = sendCode('+86 13800138000', '1');
  expect(await request(path, { token: second.token, smsCode })).toMatchObject({ code: '10218' });
});

it('resets a password only after all codes are verified, and ends existing sessions', async () => {
  await request('/sandbox/scenario', { name: 'authenticator' });
  const session = server.signIn();
  const { data } = await requestWithCaptcha('reset_password_step_one', { email: EMAIL });
  expect(data.isGoogleAuth).toBe('1');
  const { token } = data;
  const step = (name: string, body: object) => request(`/spot/api/${name}`, { token, ...body });
  const save = () => step('user/reset_password_step_three', { loginPword: 'Other2026' });
  await step('v4/user/reset_password_step_two_a', { emailCode: sendCode(EMAIL, '3') });
  expect(await save()).toMatchObject({ succ: false });
  // Secret that the scenario `authenticator` adds.
  const googleCode = authenticatorCode('JBSWY3DPEHPK3PXP', time);
  await step('v4/user/reset_password_step_two_b', { googleCode });
  expect(await save()).toMatchObject({ succ: true });
  expect(server.exchange().accounts.findByToken(session)).toBeNull();
  expect(server.exchange().accounts.hasPassword('10000001', 'Other2026')).toBe(true);
});

it('requires the authenticator code to link a third-party account', async () => {
  await request('/sandbox/scenario', { name: 'authenticator' });
  const details = { service: 'google', id: 'g-1', email: 'lin@outside.test', name: 'Lin' };
  const contact = { email: null, mobile: null };
  const { flows } = server.exchange();
  const pendingToken = flows.begin({ kind: 'thirdPartyAccount', uid: null, contact, details });
  const emailCode = sendCode(EMAIL, '4');
  const body = { bindType: '0', loginType: 0, email: EMAIL, pendingToken, emailCode };
  const path = '/spot/api/user/third/bind';
  expect(await request(path, body)).toMatchObject({ code: '10214' });
  const googleCode = authenticatorCode('JBSWY3DPEHPK3PXP', time);
  expect(await request(path, { ...body, googleCode })).toMatchObject({ code: '0' });
});
