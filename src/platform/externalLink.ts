import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { isNativeShell } from './shell';

/** Protocols that would run or show something inside the app. */
const IN_APP_PROTOCOLS = new Set(['javascript:', 'data:', 'blob:', 'file:', 'about:']);

export function externalUrlOf(text: string): URL | null {
  const url = tryParseUrl(text);
  return url && !IN_APP_PROTOCOLS.has(url.protocol) ? url : null;
}

/**
 * Opens a link in the browser, or in the app that it belongs to. Returns false if the link is
 * invalid or nothing can open it.
 */
export async function openExternalLink(text: string): Promise<boolean> {
  const url = externalUrlOf(text);
  if (!url) return false;
  if (isNativeShell()) {
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.openUrl({ url: url.href })).completed;
  }
  const isWebPage = url.protocol === 'https:' || url.protocol === 'http:';
  // In a new tab, a link to another app would leave an empty tab behind.
  window.open(url.href, isWebPage ? '_blank' : '_self', 'noreferrer');
  return true;
}
