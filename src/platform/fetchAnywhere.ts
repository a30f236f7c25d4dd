import { isNativeShell } from './shell';
import type { ShellRequest } from './shellRequest';

/** On an iPhone the app's own files don't come by HTTP. */
const isElsewhere = (address: string) =>
  /^https?:/i.test(address) && new URL(address).host !== globalThis.location?.host;

/** Kept, as even a module that is there comes a moment later each time. */
let shell: Promise<typeof import('./shellRequest')> | undefined;

/**
 * `fetch` for all that is read of other hosts. The exchange gives no page leave to read its answers:
 * in a shell native code asks for them.
 */
export async function fetchAnywhere(
  address: string,
  request: ShellRequest = {},
): Promise<Response> {
  if (!isNativeShell() || !isElsewhere(address)) return fetch(address, request);
  shell ??= import('./shellRequest');
  return (await shell).fetchByShell(address, request);
}
