import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { ShieldAlert } from 'lucide-react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { openCustomerService } from '@/data/support';
import { type WithdrawalLock, withdrawalLockQuery } from '@/data/withdrawals';
import { usePage } from '@/navigation';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { Icon } from '@/ui-kit/Icon';
import { canProveOrTell } from '@/views/withdrawals';

const warn = (question: Omit<Parameters<typeof confirm>[0], 'title' | 'image'>) =>
  confirm({
    title: l10nTranslate('assets_securityTip'),
    image: <Icon icon={ShieldAlert} size={56} className="text-warning" />,
    ...question,
  });

/**
 * Who may be here: with a frozen account, or without anything to prove who they are, the user hears
 * it before they fill in anything, and the page closes.
 */
export function useAdmission(isScanned: boolean) {
  const { close } = usePage<'/dwWithdrawScreen'>();
  const lock = useQuery(withdrawalLockQuery);
  const { data, isError, isFetching } = lock;
  /** A lock that was seen earlier may have ended: it is asked for again first. */
  const isSure = !isFetching || data?.isLocked === false;
  const isLocked = isSure && data?.isLocked === true;
  const wasAdmitted = useRef(false);
  const wasTurnedAway = useRef(false);

  const turnAway = useEffectEvent(async () => {
    const session = currentSession();
    const wantsHelp = await warn({
      message: data?.message ?? '',
      confirmText: l10nTranslate('assets_withdrawLockedToAppeal'),
      cancelText: l10nTranslate('assets_back'),
      showClose: true,
    });
    if (!isCurrent(session)) return;
    close('locked');
    if (wantsHelp) void openCustomerService();
  });
  const admit = useEffectEvent(async () => {
    if (!(await canProveOrTell())) return close();
    // A scanned code pays whoever has shown it.
    if (isScanned) {
      await warn({
        message: l10nTranslate('assets_qrcodeWithdrawWarnings'),
        confirmText: l10nTranslate('assets_gotIt'),
      });
    }
  });
  useEffect(() => {
    if (!isLocked || wasTurnedAway.current) return;
    wasTurnedAway.current = true;
    void turnAway();
  }, [isLocked]);
  // Without an answer, or while it takes long, the exchange decides when something is sent.
  const isLate = useLasts(data === undefined);
  const mayStay = !isLocked && (isLate || (isSure && (data !== undefined || isError)));
  useEffect(() => {
    if (!mayStay || wasAdmitted.current) return;
    wasAdmitted.current = true;
    void admit();
  }, [mayStay]);
  return lock;
}

/** While nobody knows whether the account is frozen. */
export function LockLine({ lock }: { readonly lock: UseQueryResult<WithdrawalLock> }) {
  const t = useText();
  const { data, errorUpdateCount, isFetching, refetch } = lock;
  const isLate = useLasts(data === undefined);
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
