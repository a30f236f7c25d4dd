import { useQuery, useQueryClient } from '@tanstack/react-query';
import { hasPassedIdentity, identityRecordsQuery } from '@/data/identity';
import { useIsSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Returns whether the user has passed the identity verification, which is required for a card. */
export function useIdentityCheck() {
  const client = useQueryClient();
  const { data } = useQuery({ ...identityRecordsQuery, enabled: useIsSignedIn() });
  return {
    /** Undefined while it isn't loaded. */
    hasPassed: data && hasPassedIdentity(data),
    /** For taps before `hasPassed` is loaded. Loads it, and shows an error if that fails. */
    async ensurePassed(): Promise<boolean> {
      if (data) return hasPassedIdentity(data);
      const request = client.fetchQuery({ ...identityRecordsQuery, retry: false });
      const records = await blockPageWhile(request.catch(() => null));
      if (!records) showToast(l10nTranslate('assets_retryError'));
      return records !== null && hasPassedIdentity(records);
    },
  };
}
