import { invokeShell } from '../shellChannel';
import { CHANNEL } from './openNativeView';

interface DeletionOptions {
  /** Keeps the user signed in on that site. */
  readonly keepsCookies?: boolean;
}

/**
 * Deletes the data that a site's pages have stored on the phone. Throws in a browser, which doesn't
 * allow this.
 */
export async function deleteSiteData(
  { href: url }: URL,
  { keepsCookies = false }: DeletionOptions = {},
) {
  const isDeleted = await invokeShell(CHANNEL, 'deleteSiteData', { url, keepsCookies });
  if (isDeleted !== true) throw new Error('The shell has not deleted all data of the site');
}
