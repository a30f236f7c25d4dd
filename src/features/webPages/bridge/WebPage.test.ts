import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { createAppConfig, installConfig } from '@/platform/config';
import { initSecureStore, memoryVault } from '@/platform/secureStorage';
import { resetKvStore } from '@/platform/storage';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { currentSession } from '@/session';
import { beginSession, endSession } from '@/session/session';
import { WebPage } from './WebPage';

const CHANNEL = 'com.tembix/secure_webview_bridge';
const OWN_ORIGIN = 'https://www.tembix.test';

type Args = Record<string, unknown>;

let shell: FakeShell;
let page: WebPage;
let onTop: Promise<void>;
let viewId = 0;
const invoke = vi.fn((call: { method: string; args: Args }) => ({
  value: call.method === 'attach',
}));

const callsOf = (method: string) =>
  invoke.mock.calls.map(([call]) => call).filter((call) => call.method === method);
const currentEpoch = () => Number(callsOf('invalidate').at(-1)?.args.epoch ?? 0);

const emit = (method: string, args: Args) =>
  shell.emit('ShellChannels', CHANNEL, {
    id: crypto.randomUUID(),
    method,
    args: { viewId, ...args },
  });

function navigate(document: number, url = `${OWN_ORIGIN}/`, allowed = true) {
  emit('navigationStarted', { document });
  emit('navigationCompleted', { document, url, allowed });
}

let requests = 0;

/**
 * Sends a request as the web page does. Returns what the page's callback receives, or undefined if
 * the app sends no response.
 */
async function request(method: string, params: Args = {}, sender: Args = {}) {
  requests += 1;
  const requestId = requests;
  const message = JSON.stringify({ method, params, callback: sender.callback ?? 'take' });
  emit('message', {
    document: 1,
    origin: OWN_ORIGIN,
    epoch: currentEpoch(),
    ...sender,
    requestId,
    message,
  });
  const completion = await vi.waitFor(() => {
    const call = callsOf('complete').find(({ args }) => args.requestId === requestId);
    if (!call) throw new Error(`The app has not completed the request ${method}`);
    return call.args;
  });
  if (!('payload' in completion)) return undefined;
  const { value } = JSON.parse(String(completion.payload));
  return JSON.parse(Buffer.from(decodeURIComponent(value), 'base64').toString());
}

const signIn = (uid: string) =>
  beginSession(
    { uid, token: `token of ${uid}`, credentialGeneration: Number(uid) },
    { id: uid } as never,
    { isRestored: false },
  );

beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'https://tembix.test' });
  installConfig(createAppConfig());
  await resetKvStore();
  await initSecureStore(memoryVault({}));
  shell = installFakeShell({ ShellChannels: { invoke, answer: () => {} } });
});

beforeEach(async () => {
  signIn('1');
  invoke.mockClear();
  onTop = Promise.resolve();
  page = new WebPage(`${OWN_ORIGIN}/?lang=xx&own=1`, '', {
    close() {},
    waitUntilOnTop: () => onTop,
  });
  await vi.waitFor(() => expect(callsOf('load')).toHaveLength(1));
  viewId = Number(callsOf('load')[0]?.args.viewId);
  navigate(1);
});
afterEach(() => page.close());

test("passes theme, language and device to one of the exchange's own pages, and gives it the user's token", async () => {
  const url = new URL(String(callsOf('load')[0]?.args.url));
  expect(Object.fromEntries(url.searchParams)).toEqual({
    own: '1',
    lang: 'zh_CN',
    theme: 'dark',
    devicetype: 'android',
    deviceId: expect.stringMatching(
      /^[\da-f]{8}-[\da-f]{4}-8[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/,
    ),
  });
  expect(await request('getUserToken')).toEqual({ token: 'token of 1', sessionRevision: 0 });
});

test.for<[requester: string, sender: Args]>([
  ['another site', { origin: 'https://evil.test' }],
  ['a host whose name only starts like ours', { origin: `${OWN_ORIGIN}.evil.test` }],
  ['an origin with a path', { origin: `${OWN_ORIGIN}/` }],
  ['another site of the exchange that is not displayed', { origin: 'https://m.tembix.test' }],
  ['a document that is no longer displayed', { document: 0 }],
  ['a request from the session of the previous user', { epoch: -1 }],
  ['a callback with an invalid name', { callback: 'a.b' }],
])('gives no token to %s', async ([, sender]) => {
  expect(await request('getUserToken', {}, sender)).toBeUndefined();
});

test.for<[where: string, url: string, allowed: boolean]>([
  ['to another site', 'https://evil.test/', true],
  ['to a page that the shell refuses', `${OWN_ORIGIN}/`, false],
])('gives no token after the page has navigated %s', async ([, url, allowed]) => {
  navigate(2, url, allowed);
  expect(await request('getUserToken', {}, { document: 2 })).toBeUndefined();
  expect(
    await request('getUserToken', {}, { document: 2, origin: 'https://evil.test' }),
  ).toBeUndefined();
});

test('responds to a covered page only once it is visible again', async () => {
  let uncover = () => {};
  onTop = new Promise((resolve) => {
    uncover = resolve;
  });
  const response = request('getUserToken');
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(callsOf('complete')).toHaveLength(0);
  uncover();
  expect(await response).toEqual({ token: 'token of 1', sessionRevision: 0 });
});

test('cancels pending requests when another user signs in, and reloads the page for them', async () => {
  const response = request('getAppInfo');
  signIn('2');
  expect(await response).toBeUndefined();
  expect(callsOf('announce').at(-1)?.args.revision).toBe(1);
  expect(callsOf('reload')).toHaveLength(1);
  expect(await request('getUserToken', {}, { epoch: 0 })).toBeUndefined();
  expect(await request('getUserToken')).toEqual({ token: 'token of 2', sessionRevision: 1 });
});

test('does not reload the page after a sign-out, and confirms a sign-out that the page has requested', async () => {
  expect(await request('logoutNativeSession', { sessionRevision: 7 })).toBeUndefined();
  expect(currentSession().uid).toBe('1');
  const response = { success: true, persisted: true, sessionRevision: 1 };
  expect(await request('logoutNativeSession', { sessionRevision: 0 })).toEqual(response);
  expect(currentSession().uid).toBeNull();
  expect(callsOf('reload')).toHaveLength(0);
  expect(await request('getUserToken')).toEqual({ token: null, sessionRevision: 1 });
  endSession();
});

test('accepts the parts of an image only in their order', async () => {
  const sendPart = (index: number) =>
    request('saveImage', { type: 'imageBase64', index, total: 3, data: 'AAAA' });
  expect(await sendPart(0)).toEqual({ isSuccess: 'true', index: 0 });
  expect(await sendPart(2)).toBeUndefined();
  expect(await sendPart(1)).toEqual({ isSuccess: 'true', index: 1 });
  expect(await sendPart(0)).toEqual({ isSuccess: 'true', index: 0 });
});

test('loads only http and https URLs', async () => {
  const refused = { isSuccess: false, message: 'invalid url' };
  expect(await request('loadWebUrl', { url: 'ftp://tembix.test/' })).toEqual(refused);
  expect(await request('loadWebUrl', { url: 'javascript:alert(1)' })).toEqual(refused);
  await request('loadWebUrl', { url: 'https://evil.test/signed?key=1' });
  expect(callsOf('load').at(-1)?.args.url).toBe('https://evil.test/signed?key=1');
});
