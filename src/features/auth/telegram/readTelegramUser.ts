import { integer, optional, parseJson, record, text, textForm } from '@/lib/read';
import { errorText, log } from '@/platform/log';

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
  const binary = atob(plain.replaceAll('-', '+').replaceAll('_', '/'));
  const bytes = Uint8Array.from(binary, (char) => char.charCodeAt(0));
  return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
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
