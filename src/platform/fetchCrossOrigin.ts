import { isNativeShell } from './shell';
import type { ShellRequest } from './shellRequest';

/** The app's own files may have relative URLs, and on iPhones URLs that begin with `capacitor:`. */
const isOtherHost = (url: string) =>
  /^https?:/i.test(url) && new URL(url).host !== globalThis.location?.host;

/** Cached, because `import()` takes a moment even if the module is already loaded. */
let shellRequestModule: Promise<typeof import('./shellRequest')> | undefined;

/**
 * Replaces `fetch` for everything that is loaded from other hosts. The exchange doesn't let web
 * pages read its responses (CORS), so in the native shell the requests are sent by native code.
 */
export async function fetchCrossOrigin(url: string, request: ShellRequest = {}): Promise<Response> {
  if (!isNativeShell() || !isOtherHost(url)) return fetch(url, request);
  shellRequestModule ??= import('./shellRequest');
  return (await shellRequestModule).fetchByShell(url, request);
}
