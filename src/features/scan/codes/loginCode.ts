import { md5Hex } from '@/lib/text/md5Hex';
import { buildSettings } from '@/platform/config';

/**
 * Sign-in codes are one bare identifier. People also scan the secret of an authenticator, a Wi-Fi
 * password or the words of a wallet: those must not leave the phone only to be refused.
 */
export const isLoginCode = (text: string) => /^[\w.~+/=-]{8,128}$/.test(text);

/** The exchange looks a code up, and signs a browser in with it, only for the app. */
export const loginQrSign = (qrcodeId: string, salt = buildSettings.loginCodeSalt) =>
  md5Hex(`qrcodeId${qrcodeId}${salt}`);
