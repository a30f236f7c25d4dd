import type { EntryLink } from '@/data/quickEntries';
import { openCustomerService } from '@/data/support';
import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { type AppLocation, dispatchDeepLink, push, webLanguageCode } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { currentAppLocale } from '@/texts';
import { openDepositMenu, openWithdrawalMenu } from './menus';

/** Pages that only shortcuts link to, not links from outside the app. */
const SHORTCUT_PAGES: Readonly<Record<string, AppLocation>> = {
  address_management: '/dwAddressListScreen',
  quick_entry_notice: '/noticeListScreen',
  quick_entry_about: '/personalAbout',
  quick_entry_settings: '/settings',
};

const targetOf = (link: string) =>
  link
    .trim()
    .replace(/^tembix:\/\//, '')
    .replace(/^\/+/, '')
    .toLowerCase();

/** Opens a page that only shortcuts link to. Returns whether `link` is one of those. */
function openShortcutPage(link: string): boolean {
  const target = targetOf(link);
  const page = SHORTCUT_PAGES[target];
  if (page) push(page);
  else if (target === 'quick_entry_customer_service') openCustomerService();
  else return false;
  return true;
}

function openNative(link: string) {
  if (!openShortcutPage(link)) dispatchDeepLink(link.trim());
}

/**
 * Returns the URL of the same page in the user's language. The exchange's URLs lead to the English
 * website.
 */
const toUserLanguage = (url: string) =>
  /^https?:\/\//.test(url) ? url.replaceAll('en-us', webLanguageCode(currentAppLocale())) : url;

function openWeb(url: string) {
  if (url === '/OuterRoute/customerService') openCustomerService();
  else dispatchDeepLink(url);
}

const MENUS: readonly (readonly [RegExp, (coin?: string) => Promise<void>])[] = [
  [/^(deposit_method_menu$|recharge|deposit|wallet\/deposit)/, openDepositMenu],
  [/^(withdraw_method_menu$|withdraw|wallet\/withdraw)/, openWithdrawalMenu],
];

/** Opens the deposit or the withdrawal menu. Returns whether `name` is one of them. */
function openMenu(name: string, symbol = ''): boolean {
  const target = targetOf(name);
  const open = MENUS.find(([pattern]) => pattern.test(target))?.[1];
  if (!open) return false;
  // `targetOf` has turned the name of the coin into lower case.
  const coin = symbol.trim() || /\?(.*)$/s.exec(target)?.[1]?.trim().toUpperCase();
  if (isSignedIn(currentSession())) void open(coin || undefined);
  else push('/login');
  return true;
}

function isWebUrl(text: string): boolean {
  const url = tryParseUrl(text);
  return url !== null && /^https?:$/.test(url.protocol) && url.host !== '';
}

/**
 * Returns whether the link has the target that its kind requires. Without it, a tap does nothing.
 */
export function isUsableLink({ kind, nativeUrl, webUrl, popupKey }: EntryLink): boolean {
  if (kind === 'web') return isWebUrl(webUrl.trim());
  return (kind === 'popup' ? popupKey : nativeUrl).trim() !== '';
}

/** Opens the target of a shortcut or banner. Returns whether it has one. */
export function openEntry(link: EntryLink): boolean {
  const { kind, isCertain, nativeUrl, webUrl, popupKey, symbol } = link;
  if (isCertain) {
    if (!isUsableLink(link)) return false;
    if (kind === 'popup') return openMenu(popupKey, symbol);
    if (kind === 'web') openWeb(toUserLanguage(webUrl.trim()));
    else openNative(nativeUrl);
    return true;
  }
  // The kind is only a guess, so use whichever link leads somewhere.
  if (openShortcutPage(nativeUrl)) return true;
  if (kind === 'popup' && openMenu(nativeUrl || webUrl)) return true;
  if (nativeUrl && !(kind === 'web' && webUrl)) openNative(nativeUrl);
  else if (webUrl) openWeb(toUserLanguage(webUrl));
  else return false;
  return true;
}

/**
 * Opens the target of a campaign. Unlike the URL of a shortcut, its `webUrl` is already in the
 * user's language.
 */
export function openCampaign({ nativeUrl, webUrl }: Pick<EntryLink, 'nativeUrl' | 'webUrl'>) {
  if (nativeUrl) openNative(nativeUrl);
  else if (webUrl) openWeb(webUrl);
}
