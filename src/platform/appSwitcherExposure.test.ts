import { beforeEach, expect, test, vi } from 'vitest';
import { appSwitcherExposure, watchAppSwitcher } from './appSwitcherExposure';
import { installFakeShell } from './testing/fakeShell';

const isInMultiWindow = vi.fn();
const onChange = vi.fn();
let shell: ReturnType<typeof installFakeShell>;

appSwitcherExposure.subscribe(({ isExposed }) => onChange(isExposed));

beforeEach(async () => {
  vi.stubGlobal('document', new EventTarget());
  onChange.mockClear();
  shell = installFakeShell({
    App: {},
    ShellChannels: { invoke: async () => ({ value: await isInMultiWindow() }), answer: () => {} },
  });
  await watchAppSwitcher();
});

const pause = () => shell.emit('App', 'pause', null);
const reported = () => onChange.mock.calls.flat();

test('reports the app as exposed from the moment it loses the focus until it regains it', async () => {
  isInMultiWindow.mockResolvedValue(false);
  pause();
  expect(reported()).toEqual([true]);
  await vi.waitFor(() => expect(isInMultiWindow).toHaveBeenCalled());
  shell.emit('App', 'resume', null);
  expect(reported()).toEqual([true, false]);
});

test("doesn't report the app as exposed beside another one on a split screen, until the split screen ends", async () => {
  isInMultiWindow.mockResolvedValue(true);
  pause();
  await vi.waitFor(() => expect(reported()).toEqual([true, false]));
  isInMultiWindow.mockResolvedValue(false);
  const call = { id: '1', method: 'multiWindowChanged' };
  shell.emit('ShellChannels', 'com.raduvaza.privacy_window', call);
  await vi.waitFor(() => expect(reported()).toEqual([true, false, true]));
});

test('ignores a result that arrives after the next event', async () => {
  let respond = (_: boolean) => {};
  isInMultiWindow.mockResolvedValue(false);
  isInMultiWindow.mockReturnValueOnce(new Promise<boolean>((resolve) => (respond = resolve)));
  pause();
  await vi.waitFor(() => expect(isInMultiWindow).toHaveBeenCalled());
  shell.emit('App', 'appStateChange', { isActive: false });
  respond(true);
  await new Promise((resolve) => setTimeout(resolve));
  expect(reported()).toEqual([true, true]);
});
