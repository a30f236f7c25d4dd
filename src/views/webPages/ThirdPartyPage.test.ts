import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { appSwitcherExposure } from '@/platform/appSwitcherExposure';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { ThirdPartyPage } from './ThirdPartyPage';

const SHELL_CHANNEL = 'com.tembix/secure_webview_bridge';
const PROVIDER_URL = 'https://pay.provider.test/order?token=1';

type Args = Record<string, unknown>;

let shell: FakeShell;
let page: ThirdPartyPage;
const onLeave = vi.fn();
let hasHistory = false;
const invoke = vi.fn((call: { method: string; args: Args }) => ({
  value: call.method === 'goBack' && hasHistory,
}));

const argsOf = (method: string) =>
  invoke.mock.calls.map(([call]) => call).find((call) => call.method === method)?.args;

beforeAll(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  shell = installFakeShell({ ShellChannels: { invoke, answer: () => {} } });
});

beforeEach(async () => {
  vi.clearAllMocks();
  page = new ThirdPartyPage(PROVIDER_URL, { endsAt: 'https://m.tembix.test/credit-card' }, onLeave);
  await vi.waitFor(() => expect(argsOf('load')).toBeDefined());
});

afterEach(() => page.close());

const emit = (method: string, args: Args) =>
  shell.emit('ShellChannels', SHELL_CHANNEL, {
    id: crypto.randomUUID(),
    method,
    args: { viewId: argsOf('load')?.viewId, document: 1, ...args },
  });

test("loads the provider's URL unchanged, and doesn't let the website call the app", () => {
  expect(argsOf('load')?.url).toBe(PROVIDER_URL);
  expect(argsOf('open')?.visit).toEqual({ endsAt: 'https://m.tembix.test/credit-card' });
  expect(argsOf('attach')).toBeUndefined();
});

test('ends the visit when the website redirects back to the app, but not when the user goes back within the website', async () => {
  hasHistory = true;
  await page.goBack();
  expect(onLeave).not.toHaveBeenCalled();
  emit('ended', { url: 'https://m.tembix.test/Credit-Card?order=1' });
  expect(onLeave).toHaveBeenCalledWith('https://m.tembix.test/Credit-Card?order=1');
});

test('ends the visit without a URL when the user goes back from the first page', async () => {
  hasHistory = false;
  await page.goBack();
  expect(onLeave).toHaveBeenCalledWith(null);
});

test("reports at least 5 % progress, the last title that isn't empty, and a failure until the next attempt", () => {
  emit('progressChanged', { progress: 0 });
  emit('titleChanged', { title: 'Pay' });
  emit('titleChanged', { title: '' });
  expect(page.state.getState()).toEqual({ title: 'Pay', progress: 5, failure: null });
  emit('navigationFailed', { code: -2, description: 'no host' });
  expect(page.state.getState().failure).toEqual({ code: -2, description: 'no host' });
  page.reload();
  expect(page.state.getState().failure).toBeNull();
});

test('covers the website while the app is visible in the list of recent apps', () => {
  const covered = () =>
    invoke.mock.calls.flatMap(([{ args, method }]) => (method === 'cover' ? [args.isCovered] : []));
  appSwitcherExposure.setState({ isExposed: true });
  appSwitcherExposure.setState({ isExposed: true });
  appSwitcherExposure.setState({ isExposed: false });
  return vi.waitFor(() => expect(covered()).toEqual([true, false]));
});
