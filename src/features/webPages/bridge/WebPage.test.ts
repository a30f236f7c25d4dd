import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { createAppConfig, installConfig } from '@/platform/config';
import { initSecureStore, memoryVault } from '@/platform/secureStorage';
import { resetKvStore } from '@/platform/storage';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { currentSession } from '@/session';
import { beginSession, endSession } from '@/session/session';
import { WebPage } from './WebPage';

const CHANNEL = 'com.tembix/secure_webview_bridge';
const OWN = 'https://www.tembix.test';

type Args = Record<string, unknown>;

let shell: FakeShell;
let page: WebPage;
let onTop: Promise<void>;
let viewId = 0;
const invoke = vi.fn((call: { method: string; args: Args }) => ({
  value: call.method === 'attach',
}));

const argsOf = (method: string) =>
  invoke.mock.calls.map(([call]) => call).filter((call) => call.method === method);
const epochNow = () => Number(argsOf('invalidate').at(-1)?.args.epoch ?? 0);

const emit = (method: string, args: Args) =>
  shell.emit('ShellChannels', CHANNEL, {
    id: crypto.randomUUID(),
    method,
    args: { viewId, ...args },
  });

function show(document: number, url = `${OWN}/`, allowed = true) {
  emit('navigationStarted', { document });
  emit('navigationCompleted', { document, url, allowed });
}

let requests = 0;

/**
 * Sends a request as the web page does. Returns what the page's callback receives, or undefined if
 * the app sends no response.
 */
async function ask(method: string, params: Args = {}, from: Args = {}) {
  requests += 1;
  const requestId = requests;
  const message = JSON.stringify({ method, params, callback: from.callback ?? 'take' });
  emit('message', { document: 1, origin: OWN, epoch: epochNow(), ...from, requestId, message });
  const done = await vi.waitFor(() => {
    const call = argsOf('complete').find(({ args }) => args.requestId === requestId);
    if (!call) throw new Error('not completed');
    return call.args;
  });
  if (!('payload' in done)) return undefined;
  const { value } = JSON.parse(String(done.payload));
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
  page = new WebPage(`${OWN}/?lang=xx&own=1`, '', { close() {}, untilOnTop: () => onTop });
  await vi.waitFor(() => expect(argsOf('load')).toHaveLength(1));
  viewId = Number(argsOf('load')[0]?.args.viewId);
  show(1);
});
afterEach(() => page.close());

test("passes theme, language and device to one of the exchange's own pages, and gives it the user's token", async () => {
  const address = new URL(String(argsOf('load')[0]?.args.url));
  expect(Object.fromEntries(address.searchParams)).toEqual({
    own: '1',
    lang: 'zh_CN',
    theme: 'dark',
    devicetype: 'android',
    deviceId: expect.stringMatching(
      /^[\da-f]{8}-[\da-f]{4}-8[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/,
    ),
  });
  expect(await ask('getUserToken')).toEqual({ token: 'token of 1', sessionRevision: 0 });
});

test.for<[who: string, from: Args]>([
  ['another site', { origin: 'https://evil.test' }],
  ['a host whose name only starts like ours', { origin: `${OWN}.evil.test` }],
  ['an origin with a path', { origin: `${OWN}/` }],
  ['another site of the exchange that is not displayed', { origin: 'https://m.tembix.test' }],
  ['a document that is no longer displayed', { document: 0 }],
  ['a request from the session of the previous user', { epoch: -1 }],
  ['a callback with an invalid name', { callback: 'a.b' }],
])('gives no token to %s', async ([, from]) => {
  expect(await ask('getUserToken', {}, from)).toBeUndefined();
});

test.for<[where: string, url: string, allowed: boolean]>([
  ['to another site', 'https://evil.test/', true],
  ['to a page that the shell refuses', `${OWN}/`, false],
])('gives no token after the page has navigated %s', async ([, url, allowed]) => {
  show(2, url, allowed);
  expect(await ask('getUserToken', {}, { document: 2 })).toBeUndefined();
  expect(
    await ask('getUserToken', {}, { document: 2, origin: 'https://evil.test' }),
  ).toBeUndefined();
});

test('responds to a covered page only once it is visible again', async () => {
  let uncover = () => {};
  onTop = new Promise((resolve) => {
    uncover = resolve;
  });
  const answer = ask('getUserToken');
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(argsOf('complete')).toHaveLength(0);
  uncover();
  expect(await answer).toEqual({ token: 'token of 1', sessionRevision: 0 });
});

test('cancels pending requests when another user signs in, and reloads the page for them', async () => {
  const answer = ask('getAppInfo');
  signIn('2');
  expect(await answer).toBeUndefined();
  expect(argsOf('announce').at(-1)?.args.revision).toBe(1);
  expect(argsOf('reload')).toHaveLength(1);
  expect(await ask('getUserToken', {}, { epoch: 0 })).toBeUndefined();
  expect(await ask('getUserToken')).toEqual({ token: 'token of 2', sessionRevision: 1 });
});

test('does not reload the page after a sign-out, and confirms a sign-out that the page has requested', async () => {
  expect(await ask('logoutNativeSession', { sessionRevision: 7 })).toBeUndefined();
  expect(currentSession().uid).toBe('1');
  const answer = { success: true, persisted: true, sessionRevision: 1 };
  expect(await ask('logoutNativeSession', { sessionRevision: 0 })).toEqual(answer);
  expect(currentSession().uid).toBeNull();
  expect(argsOf('reload')).toHaveLength(0);
  expect(await ask('getUserToken')).toEqual({ token: null, sessionRevision: 1 });
  endSession();
});

test('accepts the parts of an image only in their order', async () => {
  const piece = (index: number) =>
    ask('saveImage', { type: 'imageBase64', index, total: 3, data: 'AAAA' });
  expect(await piece(0)).toEqual({ isSuccess: 'true', index: 0 });
  expect(await piece(2)).toBeUndefined();
  expect(await piece(1)).toEqual({ isSuccess: 'true', index: 1 });
  expect(await piece(0)).toEqual({ isSuccess: 'true', index: 0 });
});

test('loads only http and https addresses', async () => {
  const refused = { isSuccess: false, message: 'invalid url' };
  expect(await ask('loadWebUrl', { url: 'ftp://tembix.test/' })).toEqual(refused);
  expect(await ask('loadWebUrl', { url: 'javascript:alert(1)' })).toEqual(refused);
  await ask('loadWebUrl', { url: 'https://evil.test/signed?key=1' });
  expect(argsOf('load').at(-1)?.args.url).toBe('https://evil.test/signed?key=1');
});
