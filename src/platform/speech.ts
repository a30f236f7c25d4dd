import { flag } from '@/lib/read';
import { errorText, log } from './log';
import { isNativeShell } from './shell';
import { answerShell, invokeShell } from './shellChannel';
import { storedChoice } from './storage';

const LANGUAGE = 'en-US';

/** Reads a text aloud; fails where the device has no voice. */
async function speak(text: string): Promise<void> {
  if (isNativeShell()) {
    const { TextToSpeech } = await import('@capacitor-community/text-to-speech');
    return TextToSpeech.speak({ text, lang: LANGUAGE });
  }
  if (!('speechSynthesis' in globalThis)) throw new Error('No speech on this device');
  const utterance = new SpeechSynthesisUtterance(text);
  utterance.lang = LANGUAGE;
  speechSynthesis.speak(utterance);
}

const SPEAKER = 'com.raduvaza.push_tts_enable';
const SPEECH_REQUESTS = 'com.raduvaza.push_tts';

/** Whether notifications are read aloud: one choice for the device, off at first. */
export const pushVoice = storedChoice('notificationVoiceSwitch', flag, false, { of: 'phone' });

export const isPushVoiceOn = pushVoice.get;

/** Keeps the choice and tells the shell, which speaks while the app sleeps. */
export function setPushVoice(on: boolean): void {
  pushVoice.set(on);
  if (!isNativeShell()) return;
  invokeShell(SPEAKER, 'setPushTtsEnable', on).catch((error) =>
    log.debug(`push voice switch not taken by the shell: ${errorText(error)}`),
  );
}

/** Reads a notification aloud when the user wants that; a shell without a speaker leaves it to us. */
export async function speakNotification(
  notification: Readonly<Record<string, unknown>>,
): Promise<void> {
  const text = String(notification.speech_text ?? '');
  if (!text || !isPushVoiceOn()) return;
  await invokeShell(SPEAKER, 'speakText', notification)
    .catch(() => speak(text))
    .catch((error) => log.warning(`[PushNotifications] TTS 调用失败: ${errorText(error)}`));
}

async function onSpeechRequest(method: string, args: unknown): Promise<string> {
  if (method !== 'synthesizeToFile') throw new Error(`方法 ${method} 未实现`);
  const text = String((args as { text?: unknown } | null)?.text ?? '');
  if (!text) throw new Error('文本不能为空');
  await speak(text);
  return '';
}

/** Lends the app's voice to the shell's own notifications. */
export const initPushTtsHandler = () => answerShell(SPEECH_REQUESTS, onSpeechRequest);
