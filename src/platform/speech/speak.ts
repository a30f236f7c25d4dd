import { isNativeShell } from '../shell';

const LANGUAGE = 'en-US';

/** Reads a text aloud; fails where the device has no voice. */
export async function speak(text: string): Promise<void> {
  if (isNativeShell()) {
    const { TextToSpeech } = await import('@capacitor-community/text-to-speech');
    return TextToSpeech.speak({ text, lang: LANGUAGE });
  }
  if (!('speechSynthesis' in globalThis)) throw new Error('No speech on this device');
  const utterance = new SpeechSynthesisUtterance(text);
  utterance.lang = LANGUAGE;
  speechSynthesis.speak(utterance);
}
