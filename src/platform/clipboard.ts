import { isNativeShell } from './shell';

/** Empty when the clipboard holds no text or the user doesn't let the app see it. */
export async function readClipboardText(): Promise<string> {
  try {
    if (!isNativeShell()) return await navigator.clipboard.readText();
    const { Clipboard } = await import('@capacitor/clipboard');
    const { type, value } = await Clipboard.read();
    return type.startsWith('text') ? value : '';
  } catch {
    return '';
  }
}

/** Answers whether the clipboard holds the text now. */
export async function writeClipboardText(text: string): Promise<boolean> {
  try {
    if (isNativeShell()) {
      const { Clipboard } = await import('@capacitor/clipboard');
      await Clipboard.write({ string: text });
    } else {
      await navigator.clipboard.writeText(text);
    }
    return true;
  } catch {
    return false;
  }
}
