import { errorText, log } from './log';
import { isNativeShell } from './shell';

/** Opens the system's share sheet with a text. False when there is none; who turns it away is done. */
export async function shareText(text: string): Promise<boolean> {
  try {
    if (isNativeShell()) await (await import('@capacitor/share')).Share.share({ text });
    else if (navigator.share) await navigator.share({ text });
    else return false;
    return true;
  } catch (error) {
    const reason = errorText(error);
    if (/AbortError|cancel/i.test(reason)) return true;
    log.warning(`text not shared: ${reason}`);
    return false;
  }
}
