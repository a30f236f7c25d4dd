import { invokeShell } from '../shellChannel';
import { CHANNEL } from './openNativeView';

interface Forgetting {
  /** Who is signed in there stays so. */
  readonly keepsCookies?: boolean;
}

/** Deletes what pages of an address's site have kept on the phone. A browser lets no page do so. */
export async function forgetSite({ href: url }: URL, { keepsCookies = false }: Forgetting = {}) {
  const isGone = await invokeShell(CHANNEL, 'forget', { url, keepsCookies });
  if (isGone !== true) throw new Error('web page: something is left');
}
