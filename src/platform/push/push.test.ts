import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { buildConfig, buildSettings } from '../config';
import { setPushVoice } from '../speech';
import { resetKvStore } from '../storage';
import { type FakeShell, installFakeShell } from '../testing/fakeShell';
import { type PushData, startPushService } from '.';

const SERVICE = 'com.raduvaza.push_service';

let shell: FakeShell;
const spoken = vi.fn();
const listener = { onClientId: vi.fn(), onMessage: vi.fn(), onTap: vi.fn() };

/** The native side asks for an answer to each event; the event is done when it has come. */
async function receive(channel: string, method: string, args: unknown) {
  const id = crypto.randomUUID();
  shell.emit('ShellChannels', channel, { id, method, args });
  return vi.waitFor(() => {
    const answer = shell.calls.find(
      ([name, options]) => name === 'ShellChannels.answer' && (options as { id: string }).id === id,
    );
    if (!answer) throw new Error('not answered yet');
    return answer[1] as { error?: string };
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
  await startPushService(buildConfig({ ...buildSettings, env: 'uat' }), listener);
});

beforeEach(async () => {
  await resetKvStore();
  vi.clearAllMocks();
});

test('the client id is announced when the connection is up, not when it breaks', async () => {
  await push('onConnectStatus', { enable: false });
  expect(listener.onClientId).not.toHaveBeenCalled();
  await push('onConnectStatus', { enable: true });
  expect(listener.onClientId).toHaveBeenCalledWith('device-1');
});

test("the sender's own fields win, as a record or as JSON text", async () => {
  await push('onNotificationClicked', { sign: 'a', extras: '{"sign":"breakout"}' });
  await push('onNotificationClicked', { sign: 'a', extras: { sign: 'WalletTransfer' } });
  await push('onNotificationClicked', { sign: 'a', extras: 'not JSON' });
  expect(listener.onTap.mock.calls.map(([data]) => data.sign)).toEqual([
    'breakout',
    'WalletTransfer',
    'a',
  ]);
});

test('a message is read aloud only when the user wants it, and always passed on', async () => {
  const message = { speech_text: 'Deposit arrived' };
  await push('onNotificationArrived', message);
  expect(spoken).not.toHaveBeenCalled();
  setPushVoice(true);
  await push('onCustomMessage', message);
  expect(spoken).toHaveBeenCalledWith({ text: 'Deposit arrived', lang: 'en-US' });
  expect(listener.onMessage).toHaveBeenCalledTimes(2);
  expect(listener.onMessage).toHaveBeenLastCalledWith({ ...message, needShowNotification: true });
});

test.each(['<html>', '[1]', '"text"'])('data that is no record is refused: %s', async (data) => {
  expect((await push('onNotificationArrived', data)).error).toBeTruthy();
  expect(listener.onMessage).not.toHaveBeenCalled();
});

test('a tap on a notification of the shell itself arrives too', async () => {
  await receive('com.raduvaza.notification_click', 'onNotificationClick', { sign: 'fluctuation' });
  expect(listener.onTap).toHaveBeenCalledWith({ sign: 'fluctuation' });
});

test('the shell borrows the voice of the app, but not for an empty text', async () => {
  const speech = 'com.raduvaza.push_tts';
  await receive(speech, 'synthesizeToFile', { text: 'Hello' });
  expect(spoken).toHaveBeenCalledTimes(1);
  expect((await receive(speech, 'synthesizeToFile', {})).error).toContain('文本不能为空');
  expect((await receive(speech, 'pause', {})).error).toContain('方法 pause 未实现');
});
