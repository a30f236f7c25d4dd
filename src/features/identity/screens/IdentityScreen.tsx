import { useQuery, useQueryClient } from '@tanstack/react-query';
import {
  basicLevelOf,
  IDENTITY_STATUS,
  type IdentityRecord,
  identityRecordsQuery,
} from '@/data/identity';
import { withdrawalLimitQueryFilters } from '@/data/withdrawals';
import { push, usePage } from '@/navigation';
import { dataOrThrow, useReloadVisibleData } from '@/net/http';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { FailedState, LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { checkByProvider } from '../centre/checkByProvider';
import { IdentityLevelCard } from '../centre/IdentityLevelCard';
import { displayOfStatus } from '../centre/statusDisplay';

const isCheckedByProvider = ({ authConfigName }: IdentityRecord) =>
  authConfigName.toUpperCase() === 'SUMSUB';

/** Reloads the user, because their data contains the reason why documents were refused. */
const latestUserQuery = {
  queryKey: ['identityUser'],
  queryFn: () => refreshSignedInUser().then(dataOrThrow),
  staleTime: 0,
};

/** Shows how far the user's identity check is, and lets them start it. */
export function IdentityScreen() {
  const t = useText();
  const records = useQuery(identityRecordsQuery);
  useQuery(latestUserQuery);
  const start = useStartIdentityCheck();
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_realNameAuthentication')} />}
      onRefresh={useReloadVisibleData()}
    >
      <LoadState
        of={records}
        isEmpty={() => false}
        loading={<CardListSkeleton cards={1} className="py-3" />}
      >
        {(list) => {
          const record = basicLevelOf(list);
          if (!record) {
            return (
              <FailedState
                message={t('mine_retryError')}
                onRetry={records.refetch}
                className="py-16"
              />
            );
          }
          const isPassed = record.status === IDENTITY_STATUS.passed;
          return (
            <div className="space-y-4 pt-3">
              <IdentityLevelCard record={record} />
              <Button
                label={t(displayOfStatus(record).buttonText)}
                onClick={isPassed ? undefined : start}
              />
              <TipsBar>{t('mine_kycTembixUser')}</TipsBar>
            </div>
          );
        }}
      </LoadState>
    </PageFrame>
  );
}

/**
 * Returns the function that starts the check. Reloads the record first: the exchange may have
 * changed who checks the documents, and documents sent to the wrong party would be lost.
 */
function useStartIdentityCheck() {
  const t = useText();
  const client = useQueryClient();
  const { close } = usePage();

  async function checkWithProvider() {
    const session = currentSession();
    const hasPassed = await checkByProvider();
    if (!isCurrentSession(session)) return;
    for (const query of [identityRecordsQuery, ...withdrawalLimitQueryFilters]) {
      void client.invalidateQueries({ queryKey: query.queryKey });
    }
    void refreshSignedInUser();
    if (hasPassed) close();
  }

  return async () => {
    const records = await blockPageWhile(
      client.fetchQuery({ ...identityRecordsQuery, staleTime: 0, retry: false }).catch(() => null),
    );
    const record = records && basicLevelOf(records);
    if (!record) showToast(t('mine_retryError'), 'warning');
    else if (isCheckedByProvider(record)) await checkWithProvider();
    else if (record.status === IDENTITY_STATUS.underReview) {
      showToast(t('mine_reviewWillBeCompletedInDays'), 'info');
    } else if (record.status !== IDENTITY_STATUS.passed) void push('/kyc1InformationFill');
  };
}
