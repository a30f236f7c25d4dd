import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { ShieldAlert } from 'lucide-react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { openCustomerService } from '@/data/support';
import { type WithdrawalLock, withdrawalLockQuery } from '@/data/withdrawals';
import { usePage } from '@/navigation';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import { Icon } from '@/ui-kit/Icon';
import { ensureHasVerificationMethod } from '@/views/withdrawals';

const warn = (options: Omit<Parameters<typeof confirm>[0], 'title' | 'image'>) =>
  confirm({
    title: l10nTranslate('assets_securityTip'),
    image: <Icon icon={ShieldAlert} size={56} className="text-warning" />,
    ...options,
  });

/**
 * Closes the page after a message if withdrawals are locked, or if the user has neither a passkey
 * nor an authenticator. Otherwise they would fill in the form in vain.
 */
export function useWithdrawalLock(isPayeeScanned: boolean) {
  const { close } = usePage<'/dwWithdrawScreen'>();
  const lock = useQuery(withdrawalLockQuery);
  const { data, isError, isFetching } = lock;
  /** A cached lock may have ended, so wait for the new response. */
  const isUpToDate = !isFetching || data?.isLocked === false;
  const isLocked = isUpToDate && data?.isLocked === true;
  const wasChecked = useRef(false);
  const wasLockShown = useRef(false);

  const showLockAndClose = useEffectEvent(async () => {
    const session = currentSession();
    const wantsHelp = await warn({
      message: data?.message ?? '',
      confirmText: l10nTranslate('assets_withdrawLockedToAppeal'),
      cancelText: l10nTranslate('assets_back'),
      showClose: true,
    });
    if (!isCurrentSession(session)) return;
    close('locked');
    if (wantsHelp) void openCustomerService();
  });
  const checkUserCanVerify = useEffectEvent(async () => {
    if (!(await ensureHasVerificationMethod())) return close();
    // Warn the user that a scanned code pays the person who has shown it.
    if (isPayeeScanned) {
      await warn({
        message: l10nTranslate('assets_qrcodeWithdrawWarnings'),
        confirmText: l10nTranslate('assets_gotIt'),
      });
    }
  });
  useEffect(() => {
    if (!isLocked || wasLockShown.current) return;
    wasLockShown.current = true;
    void showLockAndClose();
  }, [isLocked]);
  // If the check fails or takes long, let the user continue. The exchange checks the lock again
  // when a withdrawal is sent.
  const isLate = useDelayedTrue(data === undefined);
  const canStay = !isLocked && (isLate || (isUpToDate && (data !== undefined || isError)));
  useEffect(() => {
    if (!canStay || wasChecked.current) return;
    wasChecked.current = true;
    void checkUserCanVerify();
  }, [canStay]);
  return lock;
}

/** Notice with a retry button, shown while it isn't known whether withdrawals are locked. */
export function LockCheckNotice({ lock }: { readonly lock: UseQueryResult<WithdrawalLock> }) {
  const t = useText();
  const { data, errorUpdateCount, isFetching, refetch } = lock;
  const isLate = useDelayedTrue(data === undefined);
  if (data || (errorUpdateCount === 0 && !isLate)) return null;
  const state = t(isFetching ? 'kit_loading' : 'common_loadError');
  return (
    <p className="flex items-center gap-3 px-4 py-1 text-12 text-warning">
      <span className="flex-1">{`${t('common_withdraw')} · ${t('assets_state')}: ${state}`}</span>
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={t('assets_retry')}
        disabled={isFetching}
        onClick={() => void refetch()}
      />
    </p>
  );
}
