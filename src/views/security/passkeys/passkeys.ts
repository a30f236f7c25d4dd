import { isLocked } from '@/navigation';
import { type ApiResult, failure, failureMessageOf, responseIsSuccess } from '@/net/http';
import { describeError, log } from '@/platform/log';
import {
  canUsePasskeys,
  createPasskey,
  PasskeyError,
  type PasskeyProblem,
  signWithPasskey,
} from '@/platform/passkeys';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { readPasskeyCreation, readPasskeyRequest } from './readOptions';
import {
  fetchPasskeyCreationOptions,
  fetchPasskeyRequestOptions,
  type PasskeyCredential,
  type PasskeyOwner,
  toPasskeyCredential,
  validatePasskey,
} from './requests';
import { withConfirmationTimeout } from './withConfirmationTimeout';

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

/** Returns the message for the user. Logs the error too, unless they cancelled. */
function explainPasskeyError(error: unknown): string {
  if (!(error instanceof PasskeyError) || error.problem !== 'cancelled') {
    log.error(`Using a passkey failed: ${describeError(error)}`);
  }
  if (error instanceof PasskeyError) return l10nTranslate(TEXTS[error.problem]);
  const reason = error instanceof Error && error.message;
  return reason || l10nTranslate('mine_passkeyUnhandledError');
}

/**
 * Creates a passkey on this device. It can't be used until it's registered at the exchange, which
 * needs another verification of the user.
 */
export async function createPasskeyCredential(): Promise<ApiResult<PasskeyCredential>> {
  const options = await blockPageWhile(fetchPasskeyCreationOptions());
  if (!responseIsSuccess(options)) return failure(options.code, options.msg);
  try {
    const passkey = await createPasskey(readPasskeyCreation(options.data));
    return { ...options, data: toPasskeyCredential(passkey) };
  } catch (error) {
    return failure('-1', explainPasskeyError(error));
  }
}

/**
 * Lets the user sign a challenge of the exchange with their passkey. `data` is the token of the
 * verification; without it the verification has failed, even if the result says success. Doesn't
 * request the passkey if the user has left the page or the app is locked when the challenge
 * arrives.
 */
export async function verifyWithPasskey(owner: PasskeyOwner): Promise<ApiResult<string | null>> {
  const isStillHere = createStillHereCheck();
  try {
    if (!(await canUsePasskeys())) {
      return failure('-1', l10nTranslate('mine_passkeyDeviceNotSupported'));
    }
    const options = await fetchPasskeyRequestOptions(owner);
    if (!responseIsSuccess(options) || !options.data) {
      return failure('-1', failureMessageOf(options, l10nTranslate('common_unknownError')));
    }
    if (!isStillHere() || isLocked()) return failure('-1', l10nTranslate(TEXTS.timeout));
    const request = readPasskeyRequest(options.data.publicKeyCredentialRequestOptions);
    const validated = await withConfirmationTimeout(
      () => signWithPasskey(request),
      validatePasskey,
    );
    if (!validated) return failure('-1', l10nTranslate(TEXTS.timeout));
    return responseIsSuccess(validated) ? validated : failure('-1', failureMessageOf(validated));
  } catch (error) {
    return failure('-1', explainPasskeyError(error));
  }
}
