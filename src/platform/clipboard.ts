import { isNativeShell } from './shell';

/** Returns an empty string if the clipboard holds no text or the user denies access to it. */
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

/**
 * Fallback for browsers that deny access to the clipboard, as those built into messengers often do.
 */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.readOnly = true;
  // iPhones zoom in on text fields with a smaller font.
  field.style.cssText = 'position:fixed;top:0;opacity:0;font-size:16px';
  const previousFocus = document.activeElement;
  document.body.append(field);
  field.focus({ preventScroll: true });
  field.setSelectionRange(0, text.length);
  const isCopied = document.execCommand('copy');
  field.remove();
  if (previousFocus instanceof HTMLElement) previousFocus.focus({ preventScroll: true });
  return isCopied;
}

/** Returns whether the text was copied. */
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
