import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { buildSettings, createAppConfig } from '../config';
import { setPushVoice } from '../speech';
import { resetKvStore } from '../storage';
import { type FakeShell, installFakeShell } from '../testing/fakeShell';
import { type PushData, startPushService } from '.';

const SERVICE = 'com.raduvaza.push_service';

let shell: FakeShell;
const spoken = vi.fn();
const listener = { onClientId: vi.fn(), onMessage: vi.fn(), onTap: vi.fn() };

/** Sends an event from the native side, and waits until the app has handled it and responded. */
async function receive(channel: string, method: string, args: unknown) {
  const id = crypto.randomUUID();
  shell.emit('ShellChannels', channel, { id, method, args });
  return vi.waitFor(() => {
    const response = shell.calls.find(
      ([name, options]) => name === 'ShellChannels.answer' && (options as { id: string }).id === id,
    );
    if (!response) throw new Error('not answered yet');
    return response[1] as { error?: string };
  });
}
const push = (name: string, data: PushData | string) =>
  receive(SERVICE, 'onEvent', {
    event_name: name,
    event_data: typeof data === 'string' ? data : JSON.stringify(data),
  });

beforeAll(async () => {
  await resetKvStore();
  shell = installFakeShell({
    ShellChannels: {
      invoke: ({ channel, method }: { channel: string; method: string }) => {
        if (channel !== SERVICE) throw new Error('no such channel');
        return { value: method === 'getRegistrationId' ? 'device-1' : null };
      },
      answer: () => {},
    },
    TextToSpeech: { speak: spoken },
  });
  await startPushService(createAppConfig({ ...buildSettings, env: 'uat' }), listener);
});

beforeEach(async () => {
  await resetKvStore();
  vi.clearAllMocks();
});

test('reports the client ID when the connection is established, not when it breaks', async () => {
  await push('onConnectStatus', { enable: false });
  expect(listener.onClientId).not.toHaveBeenCalled();
  await push('onConnectStatus', { enable: true });
  expect(listener.onClientId).toHaveBeenCalledWith('device-1');
});

test("prefers the sender's own fields, given as a record or as JSON", async () => {
  await push('onNotificationClicked', { sign: 'a', extras: '{"sign":"breakout"}' });
  await push('onNotificationClicked', { sign: 'a', extras: { sign: 'WalletTransfer' } });
  await push('onNotificationClicked', { sign: 'a', extras: 'not JSON' });
  expect(listener.onTap.mock.calls.map(([data]) => data.sign)).toEqual([
    'breakout',
    'WalletTransfer',
    'a',
  ]);
});

test('reads a message aloud only if the user has enabled that, and always passes it on', async () => {
  const message = { speech_text: 'Deposit arrived' };
  await push('onNotificationArrived', message);
  expect(spoken).not.toHaveBeenCalled();
  setPushVoice(true);
  await push('onCustomMessage', message);
  expect(spoken).toHaveBeenCalledWith({ text: 'Deposit arrived', lang: 'en-US' });
  expect(listener.onMessage).toHaveBeenCalledTimes(2);
  expect(listener.onMessage).toHaveBeenLastCalledWith({ ...message, needShowNotification: true });
});

test.each(['<html>', '[1]', '"text"'])("rejects data that isn't a record: %s", async (data) => {
  expect((await push('onNotificationArrived', data)).error).toBeTruthy();
  expect(listener.onMessage).not.toHaveBeenCalled();
});

test('reports a tap on a notification that the shell has created itself', async () => {
  await receive('com.raduvaza.notification_click', 'onNotificationClick', { sign: 'fluctuation' });
  expect(listener.onTap).toHaveBeenCalledWith({ sign: 'fluctuation' });
});

test('speaks texts for the shell, but rejects empty ones', async () => {
  const speech = 'com.raduvaza.push_tts';
  await receive(speech, 'synthesizeToFile', { text: 'Hello' });
  expect(spoken).toHaveBeenCalledTimes(1);
  expect((await receive(speech, 'synthesizeToFile', {})).error).toContain('文本不能为空');
  expect((await receive(speech, 'pause', {})).error).toContain('方法 pause 未实现');
});
