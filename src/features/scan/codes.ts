import { md5Hex } from '@/lib/text/md5Hex';
import { urlOf } from '@/lib/text/urlOf';
import { buildSettings } from '@/platform/config';
import { isOwnPage } from '@/platform/webPage';

const RED_PACKET = 'assets/red-packet?code=';

/** The passphrase in the link of a red packet; null when it is none. */
export function redPacketCode(text: string): string | null {
  const start = text.toLowerCase().indexOf(RED_PACKET);
  if (start === -1) return null;
  const [code = ''] = text.slice(start + RED_PACKET.length).split(/[&#]/);
  try {
    return decodeURIComponent(code.trim()) || null;
  } catch {
    return null;
  }
}

/** What a receiving code names the payee by; empty when it names nobody. */
export const receivingKey = (text: string): string => text.split('key=')[1]?.split('&')[0] ?? '';

/**
 * Whatever is nothing else may be one. But people also scan the secret of an authenticator, a Wi-Fi
 * password or the words of a wallet: those must not leave the phone only to be refused.
 */
export const mayBeLoginCode = (text: string) =>
  text !== '' && !/^(otpauth|wifi)[:-]|\S\s+\S/i.test(text);

/** The exchange looks a code up, and signs a browser in with it, only for the app. */
export const loginQrSign = (qrcodeId: string, salt = buildSettings.loginCodeSalt) =>
  md5Hex(`qrcodeId${qrcodeId}${salt}`);

interface CampaignLinkParams {
  readonly id: string;
  readonly inviteUserId: string;
}

/** It is followed without a question: anybody's site could have such a path. */
export const isCampaignLink = (text: string) =>
  text.toLowerCase().includes('/dorn-vale?') && (urlOf(text) === null || isOwnPage(text));

/** The link may have lost its host: only what it asks for counts. Empty texts for what is missing. */
export function readCampaignLink(text: string): CampaignLinkParams {
  const base = 'https://campaign.invalid/';
  const query = urlOf(text, base)?.searchParams;
  return { id: query?.get('id') ?? '', inviteUserId: query?.get('inviteUserId') ?? '' };
}
