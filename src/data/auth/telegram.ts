import { integer, optional, parseJson, record, text, textForm } from '@/lib/read';
import { bytesOfBase64 } from '@/lib/text/bytes';
import { mainSiteBase, push } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { errorText, log } from '@/platform/log';
import { returnAddressInBrowser } from '@/platform/outsideSignIn';
import { isNativeShell } from '@/platform/shell';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';

/** What Telegram says of somebody, under its own names: the exchange checks the signature over them. */
export interface TelegramUser {
  readonly id: string;
  readonly first_name: string;
  readonly last_name: string | null;
  readonly username: string | null;
  readonly photo_url: string | null;
  readonly auth_date: number;
  readonly hash: string;
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    telegramUser: TelegramUser;
  }
}

const read = record<TelegramUser>({
  id: textForm,
  first_name: text,
  last_name: optional(text),
  username: optional(text),
  photo_url: optional(text),
  auth_date: integer,
  hash: text,
});

const MARK = 'tgAuthResult=';

/** Base64 that has been through an address: blanks, escapes, the other alphabet, no "=" at its end. */
function decode(sent: string): string {
  const plain = sent.replaceAll('%3D', '').replace(/[^\w+/-]/g, '');
  return new TextDecoder('utf-8', { fatal: true }).decode(bytesOfBase64(plain));
}

/** Reads the address that Telegram has led back to; null when it names nobody. */
export function readTelegramUser(address: string): TelegramUser | null {
  const fragment = address.slice(address.indexOf('#') + 1);
  const start = address.includes('#') ? fragment.indexOf(MARK) : -1;
  if (start === -1) return null;
  try {
    return read(parseJson(decode(fragment.slice(start + MARK.length))));
  } catch (error) {
    log.debug(`解析回调URL失败: ${errorText(error)}`);
    return null;
  }
}

/** Where Telegram leads back to, and the site that it names to the user. */
function addresses() {
  if (!isNativeShell()) return { redirectUrl: returnAddressInBrowser(), origin: location.origin };
  const origin = mainSiteBase(currentConfig().environment);
  // The exchange has registered its address with both slashes.
  return { redirectUrl: `${origin}/telegram/callback`, origin };
}

/** Lets the user sign in to Telegram; null when they leave without. */
export async function openTelegramSignIn(botId: string): Promise<TelegramUser | null> {
  // Whoever is signed in already links an account.
  const isLinking = isSignedIn(currentSession());
  const title = l10nTranslate(
    isLinking ? 'mine_personalThirdBind' : 'authentication_telegramTitle2',
  );
  return (await push('/authTelegramLoginHtmlScreen', { title, botId, ...addresses() })) ?? null;
}
