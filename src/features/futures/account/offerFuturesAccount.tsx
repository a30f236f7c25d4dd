import { anything } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import {
  currentSession,
  hasFuturesAccount,
  isCurrentSession,
  refreshSignedInUser,
} from '@/session';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { futuresAccountLookUp } from './futuresAccount.lookUp';

/** Opens the futures account for a user who has accepted the risks. Returns true on success. */
async function openAccount(): Promise<boolean> {
  const { user } = currentSession();
  if (!user) {
    showToast(l10nTranslate('trade_userInfoLost'));
    return false;
  }
  const { id: uid, mobileNumber, email } = user;
  const outcome = await sendAndShowOutcome({
    key: 'futuresAccount',
    path: '/futures/api/user/create_co_id',
    body: { uid, mobileNumber, email },
    read: anything,
    lookUp: futuresAccountLookUp(null),
  });
  if (outcome?.kind !== 'placed') return false;
  await blockPageWhile(refreshSignedInUser());
  return true;
}

const REFRESH_TIMEOUT_MS = 3_000;

/**
 * Explains the risks of futures, and opens an account if the user accepts them. Resolves when the
 * sheet is closed, or immediately if an account was opened elsewhere meanwhile.
 */
export async function offerFuturesAccount(): Promise<void> {
  const session = currentSession();
  await blockPageWhile(withTimeout(refreshSignedInUser(), REFRESH_TIMEOUT_MS).catch(() => {}));
  if (!isCurrentSession(session) || hasFuturesAccount(currentSession())) return;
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
