import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { anything, text } from '@/lib/read';
import { failureMessageOf } from './failureMessageOf';
import { provideToast } from './handleResponseCodes';
import { provideSession, type RequestSession, type SessionPort } from './ports';
import { get, post } from './request';
import { connectTo } from './testing/connectTo';
import { sendJson, startStubServer } from './testing/startStubServer';

const ALICE: RequestSession = {
  token: 'alice-token',
  uid: 'alice',
  sessionGeneration: 3,
  credentialGeneration: 2,
};
const SIGNED_OUT = { token: null, uid: null, sessionGeneration: 4, credentialGeneration: 0 };

let current: RequestSession;
let calls: unknown[][];
let stubResponse: { status: number; body: unknown; location?: string };
let host: Awaited<ReturnType<typeof startStubServer>>;

const recordCall =
  (name: string) =>
  (...values: unknown[]) => {
    calls.push([name, ...values]);
  };

const session: SessionPort = {
  current: () => current,
  expireSessionCredential(generation, token, uid) {
    calls.push(['credential', generation, token, uid]);
    return token === current.token;
  },
  expireSession: recordCall('session'),
  clearAccountPoolAndActiveUser: recordCall('clear'),
  showPasswordResetRequired: recordCall('reset'),
  goToLogin: recordCall('login'),
};

beforeEach(async () => {
  calls = [];
  current = ALICE;
  provideSession(session);
  host = await startStubServer((response) => {
    if (stubResponse.location) response.setHeader('location', stubResponse.location);
    sendJson(response, stubResponse.body, stubResponse.status);
  });
  await connectTo(host);
});
afterEach(() => host.close());

const sendRequest = (options: { session?: RequestSession } = {}) =>
  get('/spot/api/any', { read: anything, ...options });

describe('responses that concern the session', () => {
  const credential = ['credential', 2, 'alice-token', 'alice'];

  test.each<[string, number, unknown, unknown[][]]>([
    ['a refused token', 200, { code: '10002' }, [credential, ['login']]],
    ['a refused token that only the status reports', 401, {}, [credential, ['login']]],
    ['a code that is sent as a number, which has no effect', 200, { code: 10002 }, []],
    ['a closed session', 200, { code: '10018' }, [['clear'], ['login']]],
    [
      'a leaked password',
      200,
      { code: '10178', data: { account: 'a@b' } },
      [['reset', { account: 'a@b' }]],
    ],
    ['a leaked password without an account', 200, { code: '10178', data: [] }, [['reset', null]]],
  ])('handles %s', async (_name, status, body, expected) => {
    stubResponse = { status, body };
    await sendRequest();
    expect(calls).toEqual(expected);
  });

  test("expires nothing if the user isn't signed in", async () => {
    current = SIGNED_OUT;
    stubResponse = { status: 401, body: { code: '10002' } };
    await sendRequest();
    expect(calls).toEqual([]);
  });

  test('does not open the sign-in page when a token that is only being tested is refused', async () => {
    stubResponse = { status: 200, body: { code: '10002' } };
    const candidate = {
      token: 'bob-token',
      uid: 'bob',
      sessionGeneration: 9,
      credentialGeneration: 1,
    };
    await sendRequest({ session: candidate });
    expect(host.requests[0]?.headers['raduvaza-token']).toBe('bob-token');
    expect(calls).toEqual([['credential', 1, 'bob-token', 'bob']]);
  });

  test('replaces the message with the prompt for a new password', async () => {
    stubResponse = { status: 200, body: { code: '10178', msg: 'Leaked', data: {} } };
    expect(await sendRequest()).toMatchObject({ code: '10178', msg: '', data: null });
  });
});

describe('when the account changes', () => {
  test('cancels the requests of the previous account, except those that change something', async () => {
    const alice = new AbortController();
    current = { ...ALICE, ended: alice.signal };
    stubResponse = { status: 200, body: { code: '0', data: 'balance of alice' } };
    const balance = get('/spot/api/balance', { read: text });
    const change = get('/spot/api/symbols', { read: text, isChange: true });
    current = SIGNED_OUT;
    alice.abort();
    expect(await balance).toMatchObject({ code: '-1', msg: '', data: null });
    expect(await change).toMatchObject({ code: '0' });
  });

  test("requires the session for a sign-out, and doesn't send it after that session has ended", async () => {
    const signOut = (target: RequestSession) =>
      post('/spot/api/user/login_out', { session: target, read: anything });
    // @ts-expect-error without the session, it could sign out the next user
    post('/spot/api/user/login_out', { read: anything, signal: AbortSignal.abort() });

    expect(await signOut({ ...ALICE, ended: AbortSignal.abort() })).toMatchObject({ code: '-1' });
    expect(host.requests).toEqual([]);
  });
});

test('sends the token to no other host, and bypasses the cache', async () => {
  const otherHost = await startStubServer((response) => sendJson(response, { code: '0' }));
  stubResponse = { status: 307, body: {}, location: `http://127.0.0.1:${otherHost.port}/` };
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  expect(await sendRequest()).toMatchObject({ code: '-1' });
  expect(otherHost.requests).toEqual([]);
  expect(fetchSpy.mock.lastCall?.[1]).toMatchObject({ cache: 'no-store' });
  await sendRequest({ session: SIGNED_OUT });
  expect(otherHost.requests).toHaveLength(1);
  expect(fetchSpy.mock.lastCall?.[1]).not.toHaveProperty('cache');
  await otherHost.close();
});

test('replaces the message of a blocked request with a notice, at most once in 15 seconds', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: 1_000_000_000 });
  const notices: string[] = [];
  provideToast((notice) => notices.push(notice));
  const messages: string[] = [];
  for (const [second, body] of [
    [0, { code: '40336', msg: 'Blocked' }],
    [5, { code: '40336', msg: 'Blocked' }],
    [20, { status: 40336, msg: 'Blocked' }],
  ] as const) {
    vi.setSystemTime(1_000_000_000 + second * 1000);
    stubResponse = { status: 'status' in body ? 403 : 200, body };
    messages.push(failureMessageOf(await sendRequest()));
  }
  vi.useRealTimers();
  expect(notices).toEqual(['您的请求已被拦截，请联系客服。', '您的请求已被拦截，请联系客服。']);
  expect(messages).toEqual(['', 'Blocked', '']);
});
