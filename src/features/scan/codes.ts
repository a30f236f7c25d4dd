import { md5Hex } from '@/lib/text/md5Hex';
import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { buildSettings } from '@/platform/config';
import { isExchangePage } from '@/platform/webPage';

const RED_PACKET = 'assets/red-packet?code=';

/**
 * Returns the passphrase from the link of a red packet, or null if the text contains no such link.
 */
export function redPacketPassphraseOf(text: string): string | null {
  const start = text.toLowerCase().indexOf(RED_PACKET);
  if (start === -1) return null;
  const [code = ''] = text.slice(start + RED_PACKET.length).split(/[&#]/);
  try {
    return decodeURIComponent(code.trim()) || null;
  } catch {
    return null;
  }
}

/** Returns the key that identifies the payee in a scanned payment code, or "" if there is none. */
export const payeeKeyOf = (text: string): string => text.split('key=')[1]?.split('&')[0] ?? '';

/**
 * Returns whether a text could be a sign-in code, which has no fixed format. Excludes secrets that
 * users scan by mistake, such as authenticator keys, Wi-Fi passwords and recovery phrases: they
 * must not leave the phone.
 */
export const mayBeLoginCode = (text: string) =>
  text !== '' && !/^(otpauth|wifi)[:-]|\S\s+\S/i.test(text);

/**
 * Returns the signature that the exchange requires with a sign-in code. It shows that the request
 * comes from the app.
 */
export const loginQrSign = (qrcodeId: string, salt = buildSettings.loginCodeSalt) =>
  md5Hex(`qrcodeId${qrcodeId}${salt}`);

interface CampaignLinkParams {
  readonly id: string;
  readonly inviteUserId: string;
}

/**
 * Rejects links to other sites, which could use the same path: the app opens campaign links without
 * asking the user.
 */
export const isCampaignLink = (text: string) =>
  text.toLowerCase().includes('/dorn-vale?') &&
  (tryParseUrl(text) === null || isExchangePage(text));

/** Reads the parameters of a link that may lack its host. Returns "" for missing ones. */
export function readCampaignLink(text: string): CampaignLinkParams {
  const base = 'https://campaign.invalid/';
  const query = tryParseUrl(text, base)?.searchParams;
  return { id: query?.get('id') ?? '', inviteUserId: query?.get('inviteUserId') ?? '' };
}
