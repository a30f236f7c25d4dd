import { useQuery, useQueryClient } from '@tanstack/react-query';
import { hasPassedIdentity, identityRecordsQuery } from '@/data/identity';
import { useIsSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Only those whose identity has been checked can have a card. */
export function useIdentityCheck() {
  const client = useQueryClient();
  const { data } = useQuery({ ...identityRecordsQuery, enabled: useIsSignedIn() });
  return {
    /** Undefined while nobody knows. */
    hasPassed: data && hasPassedIdentity(data),
    /** For who taps before that is known: it is asked then, and said when there is no answer. */
    async ensurePassed(): Promise<boolean> {
      if (data) return hasPassedIdentity(data);
      const asked = client.fetchQuery({ ...identityRecordsQuery, retry: false });
      const records = await whileLoading(asked.catch(() => null));
      if (!records) showToast(l10nTranslate('assets_retryError'));
      return records !== null && hasPassedIdentity(records);
    },
  };
}
