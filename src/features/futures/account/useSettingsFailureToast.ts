import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { type Contract, futuresQueries, useFuturesConfig } from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Shows an error once if the settings or margin tiers of the contract can't be loaded. They are
 * retried automatically.
 *
 * Users without a futures account may have no settings: those are loaded again as soon as the
 * account is open. `hasNotice` means that a notice on the page already gives the reason, so no
 * error is shown.
 */
export function useSettingsFailureToast(contract: Contract, hasNotice = false) {
  const hasAccount = useHasFuturesAccount();
  const { isLoadingError: hasNoConfig, refetch } = useFuturesConfig(contract);
  const hasNoTiers = useQuery(futuresQueries.ladder(contract)).isLoadingError;
  const hasFailed = hasNoConfig || hasNoTiers;
  const showError = useEffectEvent(() => {
    if (hasNotice || !(hasAccount || hasNoTiers)) return;
    showToast(l10nTranslate('common_networkError'), 'warning');
  });
  useEffect(() => {
    if (hasFailed) showError();
  }, [hasFailed]);
  const reloadConfig = useEffectEvent(() => {
    if (hasNoConfig) void refetch();
  });
  useEffect(() => {
    if (hasAccount) reloadConfig();
  }, [hasAccount]);
}
