import { anything } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { currentSession, hasFuturesAccount, isCurrent, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { findFuturesAccount } from './futuresAccount.lookUp';

/** Accepting the risks opens the account. True when it is open. */
async function openAccount(): Promise<boolean> {
  const { user } = currentSession();
  if (!user) {
    showToast(l10nTranslate('trade_userInfoLost'));
    return false;
  }
  const { id: uid, mobileNumber, email } = user;
  const outcome = await sendAndTell({
    key: 'futuresAccount',
    path: '/futures/api/user/create_co_id',
    body: { uid, mobileNumber, email },
    read: anything,
    find: findFuturesAccount(null),
  });
  if (outcome?.kind !== 'placed') return false;
  await whileLoading(refreshSignedInUser());
  return true;
}

const PATIENCE_MS = 3_000;

/**
 * Tells what futures can cost, and opens the account of who accepts that. Ends when the sheet is closed,
 * or at once where the account has been opened elsewhere meanwhile.
 */
export async function offerFuturesAccount(): Promise<void> {
  const session = currentSession();
  await whileLoading(withinTime(refreshSignedInUser(), PATIENCE_MS).catch(() => {}));
  if (!isCurrent(session) || hasFuturesAccount(currentSession())) return;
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
