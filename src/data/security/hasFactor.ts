import { reasonOf, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type Protection, protectionOf } from './protection';

/**
 * Whether the account has something to prove its owner with. Who has just linked it, here or elsewhere, isn't
 * told to: the exchange is asked before a no. Null where it doesn't answer, which the user has been told.
 */
export async function hasFactor(
  isLinked: (protection: Protection) => boolean,
): Promise<boolean | null> {
  const session = currentSession();
  const has = () => isLinked(protectionOf(currentSession().user));
  if (has()) return true;
  const answer = await whileLoading(refreshSignedInUser());
  if (!isCurrent(session)) return null;
  if (responseIsSuccess(answer)) return has();
  showToast(reasonOf(answer, l10nTranslate('common_networkError')));
  return null;
}
