import type { QueryClient } from '@tanstack/react-query';
import type { AccountTotals } from '@/data/assets/accounts';
import { deviceTime, verificationMethodsOf } from '@/data/security';
import { removePattern } from '@/data/security/lock';
import { go } from '@/navigation';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import {
  clearSignOutPending,
  currentSession,
  forgetTypedAccount,
  isCurrentSession,
  isSignedIn,
  markSignOutPending,
  signOutLocally,
} from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { VerificationFields, VerificationItem } from '@/views/security/verification';
import { showRefusalDialog, type VerificationBody } from '@/views/sending';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { CODE_PURPOSES } from '../changes/codePurposes';
import { ownContactCode } from '../changes/codeRequests';
import { accountDeletionLookUp } from '../changes/protection.lookUp';
import { showMessage } from '../changes/showMessage';
import { verifyByCodes } from '../changes/verifications';
import { conditionsOf, requestDeletionCheck } from './conditions';
import { confirmConditions } from './confirmConditions';
import { deleteLocalDataOf } from './deleteLocalDataOf';
import { createNewMoneyCheck } from './newMoneyCheck';

/** Returns one code for each factor of the account, as the exchange requires all of them. */
function requiredCodes(): VerificationItem[] {
  const { mobile, email, hasAuthenticator } = verificationMethodsOf(currentSession().user);
  const items: VerificationItem[] = [];
  if (mobile) items.push(ownContactCode('mobile', mobile, CODE_PURPOSES.deleteAccount.mobile));
  if (email) items.push(ownContactCode('email', email, CODE_PURPOSES.deleteAccount.email));
  if (hasAuthenticator) items.push({ type: 'google' });
  return items;
}

const fieldsOf = ({
  smsAuthCode = '',
  emailAuthCode = '',
  googleCode = '',
}: VerificationFields): VerificationBody => ({
  smsAuthCode,
  emailAuthCode,
  googleCode,
  uaTime: deviceTime(),
});

/**
 * Shows the exchange's conditions, asks for the codes, and deletes the account. Only then deletes
 * its data on this device. Other accounts stay signed in.
 */
export async function deleteAccount(
  client: QueryClient,
  agreedTotals: AccountTotals,
): Promise<void> {
  const session = currentSession();
  const checkForNewMoney = createNewMoneyCheck(client, agreedTotals);
  if (!isSignedIn(session)) return;
  const check = await blockPageWhile(requestDeletionCheck());
  if (!responseIsSuccess(check)) return showToast(failureMessageOf(check));
  if (!check.data) return showToast(l10nTranslate('common_loadError'));
  if (!(await confirmConditions(conditionsOf(check.data)))) return;

  let resolveMessageRead = () => {};
  const messageRead = new Promise<void>((resolve) => {
    resolveMessageRead = resolve;
  });
  const lookUp = accountDeletionLookUp({ uid: session.uid });
  const isStillHere = createStillHereCheck();
  const isDeleted = await changeSecuritySetting(
    {
      key: 'accountDeletion',
      path: '/spot/api/user/deleteAccount',
      body: {},
      lookUp,
      endsSession: true,
      // From now on, the exchange may reject the session before its response to the deletion
      // arrives, or without ever sending one. The app then removes the marked account from this
      // device, without a message that the session has ended.
      checkBeforeSending: () => markSignOutPending([session]).then(() => true),
      verification: (send) =>
        verifyByCodes(
          requiredCodes(),
          fieldsOf,
        )(async (fields, canAskAgain) => {
          const unsentResult = await checkForNewMoney();
          if (unsentResult) return unsentResult;
          const result = await send(fields, canAskAgain);
          if (!result.isDone) clearSignOutPending([session]);
          return result;
        }),
    },
    {
      onPlaced: () => messageRead,
      onRefused(refusal) {
        clearSignOutPending([session]);
        return showRefusalDialog({ lookUp }, failureMessageOf(refusal), {
          isStillHere: isStillHere(),
        });
      },
    },
  );
  if (!isDeleted) return;
  if (isCurrentSession(session)) {
    removePattern();
    await signOutLocally(session);
  }
  deleteLocalDataOf(session.uid);
  if (!isSignedIn(currentSession())) {
    forgetTypedAccount();
    go('/main');
  }
  // The pages of the account are closed, so the message must not belong to one of them.
  await showMessage('security_deleted', 'security_deletedTips', { aboveAllPages: true });
  resolveMessageRead();
}
