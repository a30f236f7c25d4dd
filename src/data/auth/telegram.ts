import { integer, optional, parseJson, record, scalarText, text } from '@/lib/read';
import { base64ToBytes } from '@/lib/text/bytes';
import { mainSiteBase, push } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { describeError, log } from '@/platform/log';
import { isNativeShell } from '@/platform/shell';
import { returnUrlInBrowser } from '@/platform/thirdPartySignIn';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';

/**
 * Telegram's data about the user, with its field names: the exchange verifies a signature that
 * covers them.
 */
export interface TelegramUser {
  readonly id: string;
  readonly first_name: string;
  readonly last_name: string | null;
  readonly username: string | null;
  readonly photo_url: string | null;
  readonly auth_date: number;
  readonly hash: string;
}

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    telegramUser: TelegramUser;
  }
}

const readUser = record<TelegramUser>({
  id: scalarText,
  first_name: text,
  last_name: optional(text),
  username: optional(text),
  photo_url: optional(text),
  auth_date: integer,
  hash: text,
});

const RESULT_KEY = 'tgAuthResult=';

/**
 * Decodes Base64 from a URL. It may contain spaces and escapes, use the URL-safe alphabet, and lack
 * the "=" at the end.
 */
function decode(encoded: string): string {
  const base64 = encoded.replaceAll('%3D', '').replace(/[^\w+/-]/g, '');
  return new TextDecoder('utf-8', { fatal: true }).decode(base64ToBytes(base64));
}

/**
 * Reads the user from the URL that Telegram has redirected to. Returns null if it contains none.
 */
export function readTelegramUser(url: string): TelegramUser | null {
  const fragment = url.slice(url.indexOf('#') + 1);
  const start = url.includes('#') ? fragment.indexOf(RESULT_KEY) : -1;
  if (start === -1) return null;
  try {
    return readUser(parseJson(decode(fragment.slice(start + RESULT_KEY.length))));
  } catch (error) {
    log.debug(`解析回调URL失败: ${describeError(error)}`);
    return null;
  }
}

/** Returns the URL that Telegram redirects to, and the site that Telegram shows to the user. */
function redirectUrls() {
  if (!isNativeShell()) return { redirectUrl: returnUrlInBrowser(), origin: location.origin };
  const origin = mainSiteBase(currentConfig().environment);
  // `origin` ends with a slash. The exchange has registered the URL with a double slash.
  return { redirectUrl: `${origin}/telegram/callback`, origin };
}

/** Lets the user sign in to Telegram. Returns null if they leave without signing in. */
export async function openTelegramSignIn(botId: string): Promise<TelegramUser | null> {
  // If the user is already signed in, they are linking their Telegram account.
  const isLinking = isSignedIn(currentSession());
  const title = l10nTranslate(
    isLinking ? 'mine_personalThirdBind' : 'authentication_telegramTitle2',
  );
  return (await push('/authTelegramLoginHtmlScreen', { title, botId, ...redirectUrls() })) ?? null;
}
