import type { EntryLink } from '@/data/quickEntries';
import { openCustomerService } from '@/data/support';
import { urlOf } from '@/lib/text/urlOf';
import { type AppLocation, dispatchDeepLink, push, webLanguageCode } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { currentAppLocale } from '@/texts';
import { chooseDeposit, chooseWithdrawal } from './menus';

/** What shortcuts lead to that links from outside don't name. */
const PLACES: Readonly<Record<string, AppLocation>> = {
  address_management: '/dwAddressListScreen',
  quick_entry_notice: '/noticeListScreen',
  quick_entry_about: '/personalAbout',
  quick_entry_settings: '/settings',
};

const actionOf = (link: string) =>
  link
    .trim()
    .replace(/^tembix:\/\//, '')
    .replace(/^\/+/, '')
    .toLowerCase();

/** Answers whether there is such a place. */
function openPlace(link: string): boolean {
  const action = actionOf(link);
  const place = PLACES[action];
  if (place) push(place);
  else if (action === 'quick_entry_customer_service') openCustomerService();
  else return false;
  return true;
}

function openNative(link: string) {
  if (!openPlace(link)) dispatchDeepLink(link.trim());
}

/** The web site has an edition for every language; addresses name the English one. */
const inOwnEdition = (address: string) =>
  /^https?:\/\//.test(address)
    ? address.replaceAll('en-us', webLanguageCode(currentAppLocale()))
    : address;

function openWeb(address: string) {
  if (address === '/OuterRoute/customerService') openCustomerService();
  else dispatchDeepLink(address);
}

const MENUS: readonly (readonly [RegExp, (coin?: string) => Promise<void>])[] = [
  [/^(deposit_method_menu$|recharge|deposit|wallet\/deposit)/, chooseDeposit],
  [/^(withdraw_method_menu$|withdraw|wallet\/withdraw)/, chooseWithdrawal],
];

/** Answers whether there is such a menu. */
function openMenu(name: string, symbol = ''): boolean {
  const action = actionOf(name);
  const open = MENUS.find(([fits]) => fits.test(action))?.[1];
  if (!open) return false;
  // An action says it in small letters.
  const coin = symbol.trim() || /\?(.*)$/s.exec(action)?.[1]?.trim().toUpperCase();
  if (isSignedIn(currentSession())) void open(coin || undefined);
  else push('/login');
  return true;
}

function isWebAddress(text: string): boolean {
  const address = urlOf(text);
  return address !== null && /^https?:$/.test(address.protocol) && address.host !== '';
}

/** Whether the link has what its kind needs; what hasn't leads nowhere. */
export function isUsableLink({ kind, nativeUrl, webUrl, popupKey }: EntryLink): boolean {
  if (kind === 'web') return isWebAddress(webUrl.trim());
  return (kind === 'popup' ? popupKey : nativeUrl).trim() !== '';
}

/** Does what a tap on a shortcut or a banner is meant to do. Answers whether that was anything. */
export function openEntry(link: EntryLink): boolean {
  const { kind, isCertain, nativeUrl, webUrl, popupKey, symbol } = link;
  if (isCertain) {
    if (!isUsableLink(link)) return false;
    if (kind === 'popup') return openMenu(popupKey, symbol);
    if (kind === 'web') openWeb(inOwnEdition(webUrl.trim()));
    else openNative(nativeUrl);
    return true;
  }
  if (openPlace(nativeUrl)) return true;
  if (kind === 'popup' && openMenu(nativeUrl || webUrl)) return true;
  if (nativeUrl && !(kind === 'web' && webUrl)) openNative(nativeUrl);
  else if (webUrl) openWeb(inOwnEdition(webUrl));
  else return false;
  return true;
}

/** A campaign comes in the user's language already, and so does the address that it leads to. */
export function openCampaign({ nativeUrl, webUrl }: Pick<EntryLink, 'nativeUrl' | 'webUrl'>) {
  if (nativeUrl) openNative(nativeUrl);
  else if (webUrl) openWeb(webUrl);
}
