/*
 * These tests play the phone shell's side of a web view channel to check how the app handles
 * third-party pages. `invoke` records what the app asks of the shell, and `emit` sends events back
 * on the same channel. Each test waits for a `load` call, sends `ended` with a URL that starts
 * with the `endsAt` from the `open` call, and checks where that takes the app.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { push } from '@/navigation';
import { openExchange } from '@/net/http/testing/openExchange';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { signInTo } from '@/session/testing/signInTo';

const CHANNEL = 'com.tembix/secure_webview_bridge';

type Args = Record<string, unknown>;

const invoke = vi.fn((_: { channel: string; method: string; args: Args }) => ({ value: null }));
let shell: FakeShell;

/** Returns the arguments of the app's last call of a web view method. */
const argsOf = (method: string) =>
  invoke.mock.calls.findLast(([call]) => call.channel === CHANNEL && call.method === method)?.[0]
    .args;

/**
 * The view ID comes from the last `load` call, so a test has to wait for that call before it emits
 * anything. Values in `args` override the defaults.
 */
const emit = (method: string, args: Args) =>
  shell.emit('ShellChannels', CHANNEL, {
    id: crypto.randomUUID(),
    method,
    args: { viewId: argsOf('load')?.viewId, document: 1, ...args },
  });

beforeAll(() => {
  shell = installFakeShell(
    {
      ShellChannels: { invoke, answer: () => {} },
      Device: { getId: () => ({ identifier: 'phone' }), getInfo: () => ({}) },
    },
    { sendsRequests: true },
  );
});

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // On phones, streams run through the shell. The fake shell has none, which logs warnings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Drops the recorded calls but keeps the implementation. Otherwise `argsOf` could find a `load`
  // or `close` of the previous test.
  invoke.mockClear();
  await signInTo(await openExchange());
});

test('opens the order list when the provider redirects back to the app', async () => {
  const app = await openApp('/buyCryptoScreen');
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  await button('下一步').click();
  await app.getByRole('textbox', { name: '支付' }).fill('100');
  await button('下一步').click();
  await app.getByRole('checkbox').click();
  await button('去支付').click();
  await button('确认').click();
  await expect.poll(() => argsOf('load')?.url).toMatch(/\/outside\/payments\/\w+$/);
  // Read without polling, so this relies on `open` being called no later than `load`.
  const visit = argsOf('open')?.visit as { readonly endsAt: string } | undefined;
  const endsAt = visit?.endsAt ?? '';
  expect(endsAt).toMatch(/^http:\/\/m\..*\/credit-card$/);
  emit('titleChanged', { title: 'Pay by card' });
  await expect.element(app.getByRole('heading', { name: 'Pay by card' })).toBeVisible();
  emit('ended', { url: `${endsAt}?order=1` });
  await expect.element(app.getByText('待支付')).toBeVisible();
  expect(argsOf('close')).toBeDefined();
});

test('returns the URL to which a third-party sign-in page redirects', async () => {
  await openApp('/buyCryptoScreen');
  const endsAt = 'https://www.tembix.test/telegram/callback';
  // Not awaited yet, because the promise only gets its result from the `ended` event below.
  const result = push('/goWebView', { url: 'https://sign.in.test/', endsAt });
  await expect.poll(() => argsOf('load')?.url).toBe('https://sign.in.test/');
  expect(argsOf('open')?.visit).toEqual({ endsAt });
  emit('ended', { url: `${endsAt}#tgAuthResult=1` });
  expect(await result).toBe(`${endsAt}#tgAuthResult=1`);
});
