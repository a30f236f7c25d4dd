import { protectionOf } from '@/data/security';
import { withinTime } from '@/lib/withinTime';
import { failure, reasonOf, responseIsSuccess } from '@/net/http';
import { completeSignIn, currentSession, type LoginPrefill } from '@/session';
import { l10nTranslate } from '@/texts';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { PasskeyOutcome } from './PasskeySheet';
import { confirmPasskeySignIn, hasPasskey, type PasskeyOwner } from './requests';

/** There are other ways: nobody waits longer to hear of this one. */
const PATIENCE_MS = 8_000;

/**
 * Asks for a passkey, if there is one: `otherWay` says what else the user can choose. Answers the
 * token that stands for the proof; "otherWay", also when there is no passkey; null when the user
 * gave up.
 */
export async function askForPasskey(
  owner: PasskeyOwner,
  otherWay: string,
): Promise<PasskeyOutcome | null> {
  // Who can't hear it of the exchange goes by the user's record: for some it is the only way.
  const knows = withinTime(hasPasskey(owner), PATIENCE_MS).catch(
    () => owner === null && protectionOf(currentSession().user).hasPasskey,
  );
  if (!(await whileLoading(knows))) return 'otherWay';
  const parts = await whileLoading(loadOverlay(() => import('./PasskeySheet'), { isHeld: true }));
  if (!parts) return 'otherWay';
  const outcome = await openOverlay<PasskeyOutcome>((control) => (
    <parts.PasskeySheet {...control} owner={owner} otherWay={otherWay} />
  ));
  return outcome ?? null;
}

async function confirm(passkeyToken: string, account: LoginPrefill) {
  const confirmed = await whileLoading(confirmPasskeySignIn(passkeyToken));
  if (!responseIsSuccess(confirmed)) return confirmed;
  return confirmed.data
    ? completeSignIn(confirmed.data, account)
    : failure('-1', l10nTranslate('common_loadError'));
}

/**
 * Signs in to an account with its passkey. "otherWay" sends the user on to the password, also when
 * the account has no passkey; null leaves them where they are, and what went wrong has been shown.
 */
export async function signInWithPasskey(
  account: LoginPrefill,
): Promise<'signedIn' | 'otherWay' | null> {
  const proof = await askForPasskey(account, l10nTranslate('authentication_passwordLogin'));
  if (proof === null || proof === 'otherWay') return proof;
  const result = await confirm(proof.token, account).finally(showLoading());
  if (responseIsSuccess(result)) return 'signedIn';
  showToast(reasonOf(result));
  return null;
}
