import type { QueryClient } from '@tanstack/react-query';
import { ShieldAlert } from 'lucide-react';
import { openCustomerService } from '@/data/support';
import { type WithdrawalLock, withdrawalLockQuery } from '@/data/withdrawals';
import { withinTime } from '@/lib/withinTime';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';

const PATIENCE_MS = 3000;

/** After a failed check, or a slow one, the last answer counts; without any the exchange decides. */
const askLock = (client: QueryClient): Promise<WithdrawalLock | undefined> =>
  withinTime(client.fetchQuery({ ...withdrawalLockQuery, retry: false }), PATIENCE_MS).catch(() =>
    client.getQueryData(withdrawalLockQuery.queryKey),
  );

/**
 * Who can't withdraw can't send or claim packets either, and hears why. Answers whether the user may
 * go on.
 */
export async function passGate(client: QueryClient): Promise<boolean> {
  const session = currentSession();
  const lock = await whileLoading(askLock(client));
  if (!isCurrent(session)) return false;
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
  if (wantsHelp && isCurrent(session)) void openCustomerService();
  return false;
}
