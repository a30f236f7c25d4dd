import type { QueryClient } from '@tanstack/react-query';
import { ShieldAlert } from 'lucide-react';
import { openCustomerService } from '@/data/support';
import { type WithdrawalLock, withdrawalLockQuery } from '@/data/withdrawals';
import { withTimeout } from '@/lib/withTimeout';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';

const TIMEOUT_MS = 3000;

/**
 * If the check fails or takes too long, returns the cached result. Returns undefined if there is
 * none: the exchange then decides when it receives the packet or claim.
 */
const fetchLock = (client: QueryClient): Promise<WithdrawalLock | undefined> =>
  withTimeout(client.fetchQuery({ ...withdrawalLockQuery, retry: false }), TIMEOUT_MS).catch(() =>
    client.getQueryData(withdrawalLockQuery.queryKey),
  );

/**
 * Returns whether the user may send and claim packets. They may not while their withdrawals are
 * locked, and a dialog explains why.
 */
export async function ensureCanUsePackets(client: QueryClient): Promise<boolean> {
  const session = currentSession();
  const lock = await blockPageWhile(fetchLock(client));
  if (!isCurrentSession(session)) return false;
  if (!lock?.isLocked) return true;
  const wantsHelp = await confirm({
    title: l10nTranslate('assets_securityTip'),
    image: <Icon icon={ShieldAlert} size={56} className="text-warning" />,
    content: (
      <div className="space-y-2 text-center">
        <p className="text-warning">{l10nTranslate('home_redpackWithdrawLockedAlert')}</p>
        <p>{lock.message}</p>
      </div>
    ),
    confirmText: l10nTranslate('assets_withdrawLockedToAppeal'),
    cancelText: l10nTranslate('assets_back'),
  });
  if (wantsHelp && isCurrentSession(session)) void openCustomerService();
  return false;
}
