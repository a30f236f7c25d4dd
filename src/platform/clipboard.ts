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

/** For browsers that refuse the clipboard, as those inside messengers often do. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.readOnly = true;
  // iPhones zoom in on a field with smaller letters.
  field.style.cssText = 'position:fixed;top:0;opacity:0;font-size:16px';
  const before = document.activeElement;
  document.body.append(field);
  field.focus({ preventScroll: true });
  field.setSelectionRange(0, text.length);
  const isCopied = document.execCommand('copy');
  field.remove();
  if (before instanceof HTMLElement) before.focus({ preventScroll: true });
  return isCopied;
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
    return !isNativeShell() && copyBySelection(text);
  }
}
