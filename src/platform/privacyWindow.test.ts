import { beforeEach, expect, test, vi } from 'vitest';
import { exposure, watchExposure } from './privacyWindow';
import { installFakeShell } from './testing/fakeShell';

const besideAnother = vi.fn();
const onChange = vi.fn();
let shell: ReturnType<typeof installFakeShell>;

exposure.subscribe(({ isExposed }) => onChange(isExposed));

beforeEach(async () => {
  vi.stubGlobal('document', new EventTarget());
  onChange.mockClear();
  shell = installFakeShell({
    App: {},
    ShellChannels: { invoke: async () => ({ value: await besideAnother() }), answer: () => {} },
  });
  await watchExposure();
});

const pause = () => shell.emit('App', 'pause', null);
const heard = () => onChange.mock.calls.flat();

test('an app that loses the focus is exposed until it has it again', async () => {
  besideAnother.mockResolvedValue(false);
  pause();
  expect(heard()).toEqual([true]);
  await vi.waitFor(() => expect(besideAnother).toHaveBeenCalled());
  shell.emit('App', 'resume', null);
  expect(heard()).toEqual([true, false]);
});

test('on a split screen it is still read, until the screen is whole again', async () => {
  besideAnother.mockResolvedValue(true);
  pause();
  await vi.waitFor(() => expect(heard()).toEqual([true, false]));
  besideAnother.mockResolvedValue(false);
  const call = { id: '1', method: 'multiWindowChanged' };
  shell.emit('ShellChannels', 'com.raduvaza.privacy_window', call);
  await vi.waitFor(() => expect(heard()).toEqual([true, false, true]));
});

test('an answer that comes after the next event changes nothing', async () => {
  let answer = (_: boolean) => {};
  besideAnother.mockResolvedValue(false);
  besideAnother.mockReturnValueOnce(new Promise<boolean>((resolve) => (answer = resolve)));
  pause();
  await vi.waitFor(() => expect(besideAnother).toHaveBeenCalled());
  shell.emit('App', 'appStateChange', { isActive: false });
  answer(true);
  await new Promise((resolve) => setTimeout(resolve));
  expect(heard()).toEqual([true, true]);
});
