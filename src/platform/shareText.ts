import { describeError, log } from './log';
import { isNativeShell } from './shell';

/**
 * Opens the system's share sheet with a text. Returns false if there is no share sheet, but true if
 * the user closes it.
 */
export async function shareText(text: string): Promise<boolean> {
  try {
    if (isNativeShell()) await (await import('@capacitor/share')).Share.share({ text });
    else if (navigator.share) await navigator.share({ text });
    else return false;
    return true;
  } catch (error) {
    const reason = describeError(error);
    if (/AbortError|cancel/i.test(reason)) return true;
    log.warning(`Sharing the text failed: ${reason}`);
    return false;
  }
}
