import type { QueryClient } from '@tanstack/react-query';
import type { AccountTotals } from '@/data/assets/accounts';
import { protectionOf, uaTime } from '@/data/security';
import { removePattern } from '@/data/security/lock';
import { go } from '@/navigation';
import { reasonOf, responseIsSuccess } from '@/net/http';
import {
  beginLeaving,
  cancelLeaving,
  currentSession,
  forgetTypedAccount,
  isCurrent,
  isSignedIn,
  signOutLocally,
} from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { VerificationFields, VerificationItem } from '@/views/security/verification';
import { type ProofFields, tellGravely } from '@/views/sending';
import { changeProtection } from '../changes/changeProtection';
import { ownCode } from '../changes/codeRequests';
import { proveByCodes } from '../changes/proofs';
import { findDeletion } from '../changes/protection.lookUp';
import { tell } from '../changes/tell';
import { watchAgreedSum } from './agreedSum';
import { conditionsOf, requestCheck } from './conditions';
import { forgetChoicesOf } from './forgetChoicesOf';
import { showConditions } from './showConditions';

/** A code of each factor that the account has. */
function wantedCodes(): VerificationItem[] {
  const { mobile, email, hasAuthenticator } = protectionOf(currentSession().user);
  const items: VerificationItem[] = [];
  if (mobile) items.push(ownCode('mobile', mobile, '301'));
  if (email) items.push(ownCode('email', email, '30'));
  if (hasAuthenticator) items.push({ type: 'google' });
  return items;
}

const fieldsOf = ({
  smsAuthCode = '',
  emailAuthCode = '',
  googleCode = '',
}: VerificationFields): ProofFields => ({
  smsAuthCode,
  emailAuthCode,
  googleCode,
  uaTime: uaTime(),
});

/** The conditions, the codes, the deletion. Only then this device lets go of the account, and of no other. */
export async function deleteAccount(client: QueryClient, agreed: AccountTotals): Promise<void> {
  const session = currentSession();
  const findObjection = watchAgreedSum(client, agreed);
  if (!isSignedIn(session)) return;
  const check = await whileLoading(requestCheck());
  if (!responseIsSuccess(check)) return showToast(reasonOf(check));
  if (!check.data) return showToast(l10nTranslate('common_loadError'));
  if (!(await showConditions(conditionsOf(check.data)))) return;

  let endReading = () => {};
  const isRead = new Promise<void>((resolve) => {
    endReading = resolve;
  });
  const find = findDeletion({ uid: session.uid });
  const isHere = watchPlace();
  const isDeleted = await changeProtection(
    {
      key: 'accountDeletion',
      path: '/spot/api/user/deleteAccount',
      body: {},
      find,
      endsSession: true,
      // From now on the exchange may refuse the session first, and answer later or never.
      mayLeave: () => beginLeaving([session]).then(() => true),
      proof: (send) =>
        proveByCodes(
          wantedCodes(),
          fieldsOf,
        )(async (fields, canAskAgain) => {
          const objection = await findObjection();
          if (objection) return objection;
          const verdict = await send(fields, canAskAgain);
          if (!verdict.isDone) cancelLeaving([session]);
          return verdict;
        }),
    },
    {
      onPlaced: () => isRead,
      onRefused(refusal) {
        cancelLeaving([session]);
        return tellGravely({ find }, reasonOf(refusal), { isHere: isHere() });
      },
    },
  );
  if (!isDeleted) return;
  if (isCurrent(session)) {
    removePattern();
    await signOutLocally(session);
  }
  forgetChoicesOf(session.uid);
  if (!isSignedIn(currentSession())) {
    forgetTypedAccount();
    go('/main');
  }
  // The pages of the account go with it.
  await tell('security_deleted', 'security_deletedTips', { aboveAllPages: true });
  endReading();
}
