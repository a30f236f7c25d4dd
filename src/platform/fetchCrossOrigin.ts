import { isNativeShell } from './shell';
import type { ShellRequest } from './shellRequest';

/** On iPhones the app's own files aren't loaded over HTTP. */
const isOtherHost = (address: string) =>
  /^https?:/i.test(address) && new URL(address).host !== globalThis.location?.host;

/** Cached, because `import()` takes a moment even if the module is already loaded. */
let shellRequestModule: Promise<typeof import('./shellRequest')> | undefined;

/**
 * Replaces `fetch` for everything that is loaded from other hosts. The exchange doesn't let web
 * pages read its responses (CORS), so in the native shell the requests are sent by native code.
 */
export async function fetchCrossOrigin(
  address: string,
  request: ShellRequest = {},
): Promise<Response> {
  if (!isNativeShell() || !isOtherHost(address)) return fetch(address, request);
  shellRequestModule ??= import('./shellRequest');
  return (await shellRequestModule).fetchByShell(address, request);
}
