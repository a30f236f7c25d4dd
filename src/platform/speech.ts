import { flag } from '@/lib/read';
import { describeError, log } from './log';
import { isNativeShell } from './shell';
import { handleShellCalls, invokeShell } from './shellChannel';
import { storedSetting } from './storage';

const LANGUAGE = 'en-US';

/** Reads a text aloud. Throws if the device has no voice. */
async function speak(text: string): Promise<void> {
  if (isNativeShell()) {
    const { TextToSpeech } = await import('@capacitor-community/text-to-speech');
    return TextToSpeech.speak({ text, lang: LANGUAGE });
  }
  if (!('speechSynthesis' in globalThis)) throw new Error('This device has no speech output');
  const utterance = new SpeechSynthesisUtterance(text);
  utterance.lang = LANGUAGE;
  speechSynthesis.speak(utterance);
}

const SPEAKER = 'com.raduvaza.push_tts_enable';
const SPEECH_REQUESTS = 'com.raduvaza.push_tts';

/**
 * Whether notifications are read aloud. One setting for all users of the device, off by default.
 */
export const pushVoiceSetting = storedSetting('notificationVoiceSwitch', flag, false, {
  of: 'phone',
});

export const isPushVoiceOn = pushVoiceSetting.get;

/**
 * Saves the setting and passes it to the shell, which reads notifications aloud while the app is
 * asleep.
 */
export function setPushVoice(on: boolean): void {
  pushVoiceSetting.set(on);
  if (!isNativeShell()) return;
  invokeShell(SPEAKER, 'setPushTtsEnable', on).catch((error) =>
    log.debug(
      `Passing the notification voice setting to the shell failed: ${describeError(error)}`,
    ),
  );
}

/**
 * Reads a notification aloud if the user has enabled that. Uses the app's own voice if the shell
 * has none.
 */
export async function speakNotification(
  notification: Readonly<Record<string, unknown>>,
): Promise<void> {
  const text = String(notification.speech_text ?? '');
  if (!text || !isPushVoiceOn()) return;
  await invokeShell(SPEAKER, 'speakText', notification)
    .catch(() => speak(text))
    .catch((error) => log.warning(`[PushNotifications] TTS 调用失败: ${describeError(error)}`));
}

async function onSpeechRequest(method: string, args: unknown): Promise<string> {
  if (method !== 'synthesizeToFile') throw new Error(`方法 ${method} 未实现`);
  const text = String((args as { text?: unknown } | null)?.text ?? '');
  if (!text) throw new Error('文本不能为空');
  await speak(text);
  return '';
}

/** Lets the shell use the app's voice for its own notifications. */
export const initPushTtsHandler = () => handleShellCalls(SPEECH_REQUESTS, onSpeechRequest);
