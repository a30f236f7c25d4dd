import { isLocked } from '@/navigation';
import { type ApiResult, failure, reasonOf, responseIsSuccess } from '@/net/http';
import { errorText, log } from '@/platform/log';
import {
  canUsePasskeys,
  createPasskey,
  PasskeyError,
  type PasskeyProblem,
  signWithPasskey,
} from '@/platform/passkeys';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { inTime } from './inTime';
import { readPasskeyCreation, readPasskeyRequest } from './readOptions';
import {
  credentialOf,
  fetchPasskeyCreation,
  fetchPasskeyRequest,
  type PasskeyCredential,
  type PasskeyOwner,
  validatePasskey,
} from './requests';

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
function explainPasskeyError(error: unknown): string {
  if (!(error instanceof PasskeyError) || error.problem !== 'cancelled') {
    log.error(`Passkey: ${errorText(error)}`);
  }
  if (error instanceof PasskeyError) return l10nTranslate(TEXTS[error.problem]);
  const reason = error instanceof Error && error.message;
  return reason || l10nTranslate('mine_passkeyUnhandledError');
}

/**
 * Makes a passkey on this device. It opens the account once it is registered there, and that takes
 * a proof of who the user is.
 */
export async function makePasskey(): Promise<ApiResult<PasskeyCredential>> {
  const options = await whileLoading(fetchPasskeyCreation());
  if (!responseIsSuccess(options)) return failure(options.code, options.msg);
  try {
    const passkey = await createPasskey(readPasskeyCreation(options.data));
    return { ...options, data: credentialOf(passkey) };
  } catch (error) {
    return failure('-1', explainPasskeyError(error));
  }
}

/**
 * Lets the user sign a challenge of the exchange with a passkey. Its data is the token that stands
 * for the proof; a result without one is no proof, also when it says success. Who has left when the
 * challenge comes isn't asked for a finger, nor is whoever holds the locked app.
 */
export async function provePasskey(owner: PasskeyOwner): Promise<ApiResult<string | null>> {
  const isHere = watchPlace();
  try {
    if (!(await canUsePasskeys())) {
      return failure('-1', l10nTranslate('mine_passkeyDeviceNotSupported'));
    }
    const options = await fetchPasskeyRequest(owner);
    if (!responseIsSuccess(options) || !options.data) {
      return failure('-1', reasonOf(options, l10nTranslate('common_unknownError')));
    }
    if (!isHere() || isLocked()) return failure('-1', l10nTranslate(TEXTS.timeout));
    const request = readPasskeyRequest(options.data.publicKeyCredentialRequestOptions);
    const validated = await inTime(() => signWithPasskey(request), validatePasskey);
    if (!validated) return failure('-1', l10nTranslate(TEXTS.timeout));
    return responseIsSuccess(validated) ? validated : failure('-1', reasonOf(validated));
  } catch (error) {
    return failure('-1', explainPasskeyError(error));
  }
}
