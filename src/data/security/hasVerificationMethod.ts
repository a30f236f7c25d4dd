import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type VerificationMethods, verificationMethodsOf } from './verificationMethods';

/**
 * Returns whether the account has a verification method that `isLinked` accepts. Reloads the user
 * before returning false: the method may have been linked a moment ago, or on another device.
 * Returns null if that request fails, after showing the error, or if the session has ended
 * meanwhile.
 */
export async function hasVerificationMethod(
  isLinked: (methods: VerificationMethods) => boolean,
): Promise<boolean | null> {
  const session = currentSession();
  const hasMethod = () => isLinked(verificationMethodsOf(currentSession().user));
  if (hasMethod()) return true;
  const response = await blockPageWhile(refreshSignedInUser());
  if (!isCurrentSession(session)) return null;
  if (responseIsSuccess(response)) return hasMethod();
  showToast(failureMessageOf(response, l10nTranslate('common_networkError')));
  return null;
}
