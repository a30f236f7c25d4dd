/*
 * Runs the support chat against a fake shell. Calls to the chat end up in `invoke`, and
 * `shell.emit` plays the events that the chat sends back. Each test starts with a configured key
 * and an unread count of 3, and removes what it needs to be missing.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { buildSettings, createAppConfig, installConfig } from '../config';
import { type FakeShell, installFakeShell } from '../testing/fakeShell';
import { openSupportChat, watchSupportChat } from '.';

const CHANNEL = 'com.tembix/support_chat';
const USER = {
  id: '10000001',
  nickname: 'Demo',
  roleName: null,
  phone_auth_tel: null,
  email: 'demo@tembix.test',
  avatarUrl: null,
};

let shell: FakeShell;
const invoke = vi.fn();
const onUnread = vi.fn();

beforeAll(() => {
  shell = installFakeShell({ ShellChannels: { invoke, answer: () => {} } });
  // Changes the shared object in place, because `chatKey` reads the host from it on every call and
  // yields no key without one.
  Object.assign(buildSettings, { supportChatHost: 'https://chat.example' });
});

beforeEach(() => {
  vi.clearAllMocks();
  // The count is text within JSON text: it is parsed first, then `Number` turns "3" into 3.
  invoke.mockReturnValue({ value: '{"value":"3"}' });
  installConfig(createAppConfig({ ...buildSettings, clientKey: 'a'.repeat(32) }));
});

test('opens the chat for the user, and returns false if its key or its library is missing', async () => {
  expect(await openSupportChat(USER)).toBe(true);
  expect(invoke).toHaveBeenCalledWith({
    channel: CHANNEL,
    method: 'ZCSobot_Plugin_Start_SDK',
    args: expect.objectContaining({
      partnerid: '10000001',
      app_key: 'a'.repeat(32),
      title_type: 1,
    }),
  });
  // A rejected call is how a shell without the chat's library shows itself.
  invoke.mockRejectedValueOnce(new Error('No such channel'));
  expect(await openSupportChat(USER)).toBe(false);

  invoke.mockClear();
  // Without a client key the function returns before it calls the shell.
  installConfig(createAppConfig(buildSettings));
  expect(await openSupportChat(USER)).toBe(false);
  expect(invoke).not.toHaveBeenCalled();
});

test('reports the number of unread messages at sign-in, and whenever the chat reports a change', async () => {
  await watchSupportChat(USER, onUnread);
  expect(onUnread).toHaveBeenLastCalledWith(3);
  // Clears earlier calls first, so undefined means that this event didn't reach the listener.
  const report = async (args: unknown) => {
    onUnread.mockClear();
    const id = crypto.randomUUID();
    shell.emit('ShellChannels', CHANNEL, { id, method: 'event', args });
    return onUnread.mock.lastCall?.[0];
  };
  expect(await report({ type: 4, value: '7' })).toBe(7);
  // Type 3 carries its count in `num`, and the whole event may arrive as JSON text.
  expect(await report('{"type":"3","num":2}')).toBe(2);
  // 'x' becomes NaN, which `integer` rejects, so the count falls back to 0 and is still reported.
  expect(await report({ type: 4, value: 'x' })).toBe(0);
  // Other types are ignored, even with a valid number in `value`.
  expect(await report({ type: 5, value: 9 })).toBeUndefined();
  // Without a user the listener is removed, while the handler on the channel stays registered and
  // drops the event.
  await watchSupportChat(null, onUnread);
  expect(await report({ type: 4, value: 1 })).toBeUndefined();
});
