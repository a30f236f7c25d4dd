/*
 * Drives a real VisitedPage against a fake shell. `invoke` records the calls that go out, and
 * `emit` sends events in as the shell would. Each test begins with a page whose load call has been
 * recorded, because `emit` takes the view id from that call.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { exposure } from '@/platform/privacyWindow';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { VisitedPage } from './VisitedPage';

const CHANNEL = 'com.tembix/secure_webview_bridge';
const PROVIDER = 'https://pay.provider.test/order?token=1';

type Args = Record<string, unknown>;

let shell: FakeShell;
let page: VisitedPage;
const onLeave = vi.fn();
/**
 * What the fake shell answers to `goBack`. It keeps its value between tests, so a test that goes
 * back sets it first.
 */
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
  // Forgets the recorded calls but keeps the implementations, so `argsOf` finds those of the new
  // page and `invoke` still answers.
  vi.clearAllMocks();
  page = new VisitedPage(PROVIDER, { endsAt: 'https://m.tembix.test/credit-card' }, onLeave);
  await vi.waitFor(() => expect(argsOf('load')).toBeDefined());
});

afterEach(() => page.close());

/**
 * The test's own arguments are spread last, so they could also replace the view id or the
 * document.
 */
const emit = (method: string, args: Args) =>
  shell.emit('ShellChannels', CHANNEL, {
    id: crypto.randomUUID(),
    method,
    args: { viewId: argsOf('load')?.viewId, document: 1, ...args },
  });

test('the provider gets its address as it is, and nobody to talk to', () => {
  expect(argsOf('load')?.url).toBe(PROVIDER);
  expect(argsOf('open')?.visit).toEqual({ endsAt: 'https://m.tembix.test/credit-card' });
  expect(argsOf('attach')).toBeUndefined();
});

// With history the shell answers true, and `goBack` leaves `onLeave` alone. Only the `ended` event
// hands over an address, here with its capitals and query unchanged.
test('it ends where it leads back to, and not with a page back of its own', async () => {
  hasHistory = true;
  await page.goBack();
  expect(onLeave).not.toHaveBeenCalled();
  emit('ended', { url: 'https://m.tembix.test/Credit-Card?order=1' });
  expect(onLeave).toHaveBeenCalledWith('https://m.tembix.test/Credit-Card?order=1');
});

test('back from its first page leaves it, without an address', async () => {
  hasHistory = false;
  await page.goBack();
  expect(onLeave).toHaveBeenCalledWith(null);
});

// Progress 0 becomes Math.max(5, 0) = 5, and the empty title is skipped, so 'Pay' stays.
test('what it shows of itself: at least a little progress, its last title, a failure until the next try', () => {
  emit('progressChanged', { progress: 0 });
  emit('titleChanged', { title: 'Pay' });
  emit('titleChanged', { title: '' });
  expect(page.shown.getState()).toEqual({ title: 'Pay', progress: 5, failure: null });
  emit('navigationFailed', { code: -2, description: 'no host' });
  expect(page.shown.getState().failure).toEqual({ code: -2, description: 'no host' });
  page.reload();
  expect(page.shown.getState().failure).toBeNull();
});

// Three changes give two calls, because the repeated `true` changes nothing.
test('in the list of recent apps it shows no more than the app does', () => {
  const covered = () =>
    invoke.mock.calls.flatMap(([{ args, method }]) => (method === 'cover' ? [args.isCovered] : []));
  exposure.setState({ isExposed: true });
  exposure.setState({ isExposed: true });
  exposure.setState({ isExposed: false });
  return vi.waitFor(() => expect(covered()).toEqual([true, false]));
});
