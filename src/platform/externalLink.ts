import { urlOf } from '@/lib/text/urlOf';
import { isNativeShell } from './shell';

/** These would run or show something inside the app instead of leaving it. */
const STAYS_HERE = new Set(['javascript:', 'data:', 'blob:', 'file:', 'about:']);

export function externalUrlOf(text: string): URL | null {
  const url = urlOf(text);
  return url && !STAYS_HERE.has(url.protocol) ? url : null;
}

/** Opens a link in the browser or the app it belongs to; answers false when nothing takes it. */
export async function openExternalLink(text: string): Promise<boolean> {
  const url = externalUrlOf(text);
  if (!url) return false;
  if (isNativeShell()) {
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.openUrl({ url: url.href })).completed;
  }
  const isWebPage = url.protocol === 'https:' || url.protocol === 'http:';
  // Another app's link in a new tab would leave that tab behind, empty.
  window.open(url.href, isWebPage ? '_blank' : '_self', 'noreferrer');
  return true;
}
