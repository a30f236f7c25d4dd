import { isNativeShell } from './shell';
import type { ShellRequest } from './shellRequest';

/** On an iPhone the app's own files don't come by HTTP. */
const isElsewhere = (address: string) =>
  /^https?:/i.test(address) && new URL(address).host !== location.host;

/**
 * `fetch` for all that is read of other hosts. The exchange gives no page leave to read its answers:
 * in a shell native code asks for them.
 */
export async function fetchAnywhere(
  address: string,
  request: ShellRequest = {},
): Promise<Response> {
  if (!isNativeShell() || !isElsewhere(address)) return fetch(address, request);
  const { fetchByShell } = await import('./shellRequest');
  return fetchByShell(address, request);
}
