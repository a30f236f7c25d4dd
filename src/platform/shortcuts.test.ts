import { beforeAll, expect, test, vi } from 'vitest';
import {
  listenForShortcuts,
  setDefaultShortcutItems,
  setShortcutItems,
  startAppShortcuts,
} from './shortcuts';
import { type FakeShell, installFakeShell } from './testing/fakeShell';

let shell: FakeShell;

beforeAll(async () => {
  shell = installFakeShell({ AppShortcuts: { set: () => {} } });
  await startAppShortcuts();
});

test('reports only the last shortcut that was chosen before there was a listener, and only once', async () => {
  shell.emit('AppShortcuts', 'click', { shortcutId: 'scan' });
  shell.emit('AppShortcuts', 'click', { shortcutId: 'qrcode_payment' });
  const onShortcut = vi.fn();
  listenForShortcuts(onShortcut)();
  expect(onShortcut.mock.calls.map(([item]) => item.type)).toEqual(['qrcode_payment']);

  listenForShortcuts(onShortcut);
  expect(onShortcut).toHaveBeenCalledTimes(1);
  shell.emit('AppShortcuts', 'click', { shortcutId: 'scan' });
  shell.emit('AppShortcuts', 'click', { shortcutId: 'unknown' });
  expect(onShortcut.mock.calls.map(([item]) => item.type)).toEqual(['qrcode_payment', 'scan']);
});

test('passes at most four items to the system', async () => {
  expect(await setDefaultShortcutItems()).toBe(true);
  const items = ['a', 'b', 'c', 'd', 'e'].map((id) => ({
    id,
    title: id,
    subtitle: '',
    iconName: 'ic_qrcode',
    type: id,
  }));
  await setShortcutItems(items);
  const sent = shell.calls
    .filter(([name]) => name === 'AppShortcuts.set')
    .map(([, options]) => (options as { shortcuts: { id: string }[] }).shortcuts.map((s) => s.id));
  expect(sent).toEqual([
    ['scan', 'qrcode_payment'],
    ['a', 'b', 'c', 'd'],
  ]);
});
