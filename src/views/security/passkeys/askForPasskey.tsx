import { verificationMethodsOf } from '@/data/security';
import { withTimeout } from '@/lib/withTimeout';
import { failure, failureMessageOf, responseIsSuccess } from '@/net/http';
import { completeSignIn, currentSession, type LoginPrefill } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { PasskeyOutcome } from './PasskeySheet';
import { confirmPasskeySignIn, hasPasskey, type PasskeyOwner } from './requests';

/**
 * Timeout for checking whether the user has a passkey. The user shouldn't wait longer, as there are
 * other methods.
 */
const PASSKEY_CHECK_TIMEOUT_MS = 8_000;

/**
 * Verifies the user with their passkey. `otherWayLabel` is the label of the button for another
 * method. Resolves to:
 * - the token of the verification
 * - `otherWay` if the user prefers another method or has no passkey
 * - null if the user cancelled
 */
export async function askForPasskey(
  owner: PasskeyOwner,
  otherWayLabel: string,
): Promise<PasskeyOutcome | null> {
  // If the exchange doesn't respond, rely on the cached user record: for some users a passkey is
  // the only method.
  const passkeyCheck = withTimeout(hasPasskey(owner), PASSKEY_CHECK_TIMEOUT_MS).catch(
    () => owner === null && verificationMethodsOf(currentSession().user).hasPasskey,
  );
  if (!(await blockPageWhile(passkeyCheck))) return 'otherWay';
  const module = await blockPageWhile(
    loadOverlay(() => import('./PasskeySheet'), { isPageBlocked: true }),
  );
  if (!module) return 'otherWay';
  const outcome = await openOverlay<PasskeyOutcome>((control) => (
    <module.PasskeySheet {...control} owner={owner} otherWayLabel={otherWayLabel} />
  ));
  return outcome ?? null;
}

async function completePasskeySignIn(passkeyToken: string, account: LoginPrefill) {
  const response = await blockPageWhile(confirmPasskeySignIn(passkeyToken));
  if (!responseIsSuccess(response)) return response;
  return response.data
    ? completeSignIn(response.data, account)
    : failure('-1', l10nTranslate('common_loadError'));
}

/**
 * Signs in to an account with its passkey. Resolves to `otherWay` if the user has to enter the
 * password instead, also because the account has no passkey. Resolves to null if they cancelled, or
 * after showing why the sign-in failed.
 */
export async function signInWithPasskey(
  account: LoginPrefill,
): Promise<'signedIn' | 'otherWay' | null> {
  const outcome = await askForPasskey(account, l10nTranslate('authentication_passwordLogin'));
  if (outcome === null || outcome === 'otherWay') return outcome;
  const signIn = completePasskeySignIn(outcome.token, account);
  const hideLoading = showLoading();
  const result = await signIn.finally(hideLoading);
  if (responseIsSuccess(result)) return 'signedIn';
  showToast(failureMessageOf(result));
  return null;
}
