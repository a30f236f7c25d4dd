import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { type Contract, futuresQueries, useFuturesConfig } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Says once that leverage and tiers of a contract can't be had; they are asked for again by themselves. */
export function useToldFailure(contract: Contract) {
  const hasNoConfig = useFuturesConfig(contract).isLoadingError;
  const hasNoLadder = useQuery(futuresQueries.ladder(contract)).isLoadingError;
  const hasFailed = hasNoConfig || hasNoLadder;
  useEffect(() => {
    if (hasFailed) showToast(l10nTranslate('common_networkError'), 'warning');
  }, [hasFailed]);
}
