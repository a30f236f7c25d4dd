/*
 * Draws a table of users with their place, ID and total reward, fed by one shared query. LoadState
 * receives the query result and passes the loaded users to a render function, which draws a header
 * line and then one row per user. Pulling the page down refetches that same query, so fresh rows
 * arrive by the same path as the first ones.
 */
import { useQuery } from '@tanstack/react-query';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { rankingQuery } from '../queries';

/** Gold, silver, bronze. */
const MEDALS = ['bg-[#f4bd55]', 'bg-[#c3cad6]', 'bg-[#cf8f58]'];
/**
 * The header and each row are separate grids, so they share this template to keep their columns in
 * line. Free width is split 7:12:12.
 */
const COLUMNS = 'grid grid-cols-[7fr_12fr_12fr] items-center gap-2 px-4';

function Place({ place }: { readonly place: number }) {
  // Places count from 1 and the array from 0: place 1 reads index 0, and place 3 reads index 2.
  // Place 4 reads index 3, gets undefined, and is drawn as plain secondary text without a disc.
  const medal = MEDALS[place - 1];
  return (
    <span
      className={`grid size-6 place-items-center rounded-full font-bold text-12 tabular-nums ${medal ? `${medal} text-black` : 'text-secondary'}`}
    >
      {place}
    </span>
  );
}

/** Users who have earned the most by inviting friends. */
export function RankingScreen() {
  const t = useText();
  // By default `refetch` resolves even when the request fails, so the pull handler reads
  // `isSuccess` from the result instead of catching an error.
  const ranking = useQuery(rankingQuery);
  // Rows are keyed by place, which therefore has to be unique within the list. An empty ID or
  // amount is shown as '--'.
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_inviteRebateRank')} />}
      padding="none"
      scroll={false}
    >
      <PullToRefresh onRefresh={async () => (await ranking.refetch()).isSuccess}>
        <div className="px-4 pt-3 pb-4">
          <LoadState of={ranking} loading={<RowListSkeleton />}>
            {(users) => (
              <Card className="p-0">
                <div className={`${COLUMNS} h-12 border-b text-12 text-secondary`}>
                  <span>{t('mine_inviteRank')}</span>
                  <span>{t('mine_inviteId')}</span>
                  <span className="text-end">{t('mine_inviteTotalRebate')}</span>
                </div>
                {users.map(({ place, rewardUid, totalRewardAmount }) => (
                  <div key={place} className={`${COLUMNS} h-12 text-14`}>
                    <Place place={place} />
                    <span className="flex min-w-0 tabular-nums">
                      <ShrinkText>{rewardUid || '--'}</ShrinkText>
                    </span>
                    <span className="flex min-w-0 justify-end font-medium tabular-nums">
                      <ShrinkText>{totalRewardAmount || '--'}</ShrinkText>
                    </span>
                  </div>
                ))}
              </Card>
            )}
          </LoadState>
        </div>
      </PullToRefresh>
    </PageFrame>
  );
}
