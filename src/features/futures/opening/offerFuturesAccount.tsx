import { anything } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { currentSession, hasFuturesAccount, isCurrent, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Accepting the risks opens the account. True when it is open. */
async function openAccount(): Promise<boolean> {
  const session = currentSession();
  const { user } = session;
  if (!user) {
    showToast(l10nTranslate('trade_userInfoLost'));
    return false;
  }
  const { id: uid, mobileNumber, email } = user;
  const body = { uid, mobileNumber, email };
  const result = await whileLoading(
    post('/futures/api/user/create_co_id', { body, read: anything }),
  );
  if (!isCurrent(session)) return false;
  await whileLoading(refreshSignedInUser());
  // Where the answer was lost, the user's own record tells.
  const isOpen = responseIsSuccess(result) || hasFuturesAccount(currentSession());
  if (!isOpen) showToast(result.msg);
  return isOpen;
}

/** Tells what futures can cost, and opens the account of who accepts that. Ends when the sheet is closed. */
export async function offerFuturesAccount(): Promise<void> {
  await openSheet<void>({
    title: l10nTranslate('trade_riskTitle'),
    content: () => (
      <p className="whitespace-pre-line text-14 text-secondary">
        {l10nTranslate('trade_riskContent')}
      </p>
    ),
    footer: (close) => (
      <Button
        label={l10nTranslate('trade_confirmButton')}
        onClick={async () => {
          if (await openAccount()) close(undefined);
        }}
      />
    ),
  });
}
