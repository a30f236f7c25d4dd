import { useQuery, useQueryClient } from '@tanstack/react-query';
import {
  basicLevelOf,
  IDENTITY_STATUS,
  type IdentityRecord,
  identityRecordsQuery,
} from '@/data/identity';
import { withdrawalLimits } from '@/data/withdrawals';
import { push, usePage } from '@/navigation';
import { dataOrThrow, useReloadShown } from '@/net/http';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { FailedState, LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { checkByProvider } from '../centre/checkByProvider';
import { LevelCard } from '../centre/LevelCard';
import { lookOf } from '../centre/statusLooks';

const isByProvider = ({ authConfigName }: IdentityRecord) =>
  authConfigName.toUpperCase() === 'SUMSUB';

/** What was wrong with papers that were refused is told with the user. */
const latestUser = {
  queryKey: ['identityUser'],
  queryFn: () => refreshSignedInUser().then(dataOrThrow),
  staleTime: 0,
};

/** Who the user is, as far as the exchange knows. */
export function IdentityScreen() {
  const t = useText();
  const records = useQuery(identityRecordsQuery);
  useQuery(latestUser);
  const start = useStart();
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_realNameAuthentication')} />}
      onRefresh={useReloadShown()}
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
              <LevelCard record={record} />
              <Button label={t(lookOf(record).action)} onClick={isPassed ? undefined : start} />
              <TipsBar>{t('mine_kycTembixUser')}</TipsBar>
            </div>
          );
        }}
      </LoadState>
    </PageFrame>
  );
}

/** Asks anew who looks at the papers: sent the other way, they would be lost. */
function useStart() {
  const t = useText();
  const client = useQueryClient();
  const { close } = usePage();

  async function checkWithProvider() {
    const session = currentSession();
    const hasPassed = await checkByProvider();
    if (!isCurrent(session)) return;
    for (const changed of [identityRecordsQuery, ...withdrawalLimits]) {
      void client.invalidateQueries({ queryKey: changed.queryKey });
    }
    void refreshSignedInUser();
    if (hasPassed) close();
  }

  return async () => {
    const records = await whileLoading(
      client.fetchQuery({ ...identityRecordsQuery, staleTime: 0, retry: false }).catch(() => null),
    );
    const record = records && basicLevelOf(records);
    if (!record) showToast(t('mine_retryError'), 'warning');
    else if (isByProvider(record)) await checkWithProvider();
    else if (record.status === IDENTITY_STATUS.underReview) {
      showToast(t('mine_reviewWillBeCompletedInDays'), 'info');
    } else if (record.status !== IDENTITY_STATUS.passed) void push('/kyc1InformationFill');
  };
}
