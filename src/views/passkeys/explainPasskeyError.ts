/*
 * Turns whatever a passkey step threw into a text for the user, and logs it unless the user
 * cancelled.
 */
import { errorText, log } from '@/platform/log';
import { PasskeyError, type PasskeyProblem } from '@/platform/passkeys';
import { l10nTranslate } from '@/texts';

/**
 * The `Record` type makes the compiler demand a text for each new `PasskeyProblem`.
 */
const TEXTS: Record<PasskeyProblem, string> = {
  cancelled: 'mine_passkeyAuthCancelled',
  timeout: 'mine_passkeyTimeout',
  noPasskey: 'mine_passkeyNoCredentialsAvailable',
  passkeyExists: 'mine_passkeyCredentialExists',
  wrongDomain: 'mine_passkeyDomainNotAssociated',
  unsupported: 'mine_passkeyUnsupported',
  noScreenLock: 'mine_passkeyAddFaceIdPassword',
  noProvider: 'mine_passkeyNoCreateOption',
  noGoogleServices: 'mine_passkeyMissingGoogleSignin',
  noSyncAccount: 'mine_passkeySyncAccountUnavailable',
  other: 'mine_passkeyUnhandledError',
};

/** For the user; what they didn't choose themselves is logged too. */
export function explainPasskeyError(error: unknown): string {
  if (!(error instanceof PasskeyError) || error.problem !== 'cancelled') {
    log.error(`Passkey: ${errorText(error)}`);
  }
  if (error instanceof PasskeyError) return l10nTranslate(TEXTS[error.problem]);
  // Other errors show their own message, untranslated. Thrown values that aren't an `Error` get
  // the general text.
  return error instanceof Error ? error.message : l10nTranslate('mine_passkeyUnhandledError');
}
