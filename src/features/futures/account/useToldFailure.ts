import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { type Contract, futuresQueries, useFuturesConfig } from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Says once that leverage and tiers of a contract can't be had; they are asked for again by themselves.
 * Who has no futures account may have no leverage: it is asked for as soon as he has opened one.
 * Where a notice on the page says why, that is enough: `isExplained`.
 */
export function useToldFailure(contract: Contract, isExplained = false) {
  const hasAccount = useHasFuturesAccount();
  const { isLoadingError: hasNoConfig, refetch } = useFuturesConfig(contract);
  const hasNoLadder = useQuery(futuresQueries.ladder(contract)).isLoadingError;
  const hasFailed = hasNoConfig || hasNoLadder;
  const tell = useEffectEvent(() => {
    if (isExplained || !(hasAccount || hasNoLadder)) return;
    showToast(l10nTranslate('common_networkError'), 'warning');
  });
  useEffect(() => {
    if (hasFailed) tell();
  }, [hasFailed]);
  const askAgain = useEffectEvent(() => {
    if (hasNoConfig) void refetch();
  });
  useEffect(() => {
    if (hasAccount) askAgain();
  }, [hasAccount]);
}
