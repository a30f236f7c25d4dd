/*
 * Offers daily and limited tasks on two tabs and claims their rewards. Each tab reads its tasks
 * from the query cache. A claim goes through the shared sending helper, which reports the outcome,
 * and afterwards the tasks, fund records and balances are loaded again, so the rows change through
 * new data and not through local state.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useReloadBalances } from '@/data/assets/accounts';
import { fundRecordQueryFilters } from '@/data/records/funds';
import {
  claimRewardAction,
  type RewardTask,
  type TaskKind,
  taskQueryFilters,
  tasksQuery,
} from '@/data/rewards';
import { keyInList } from '@/lib/read';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { sendAndShowOutcome } from '../sending';
import { TaskRow } from './TaskRow';

/** Tasks with rewards for futures trades. `onStart` leads to the page where the user can trade. */
export function TaskTabs({ onStart }: { readonly onStart: () => void }) {
  const t = useText();
  const [kind, setKind] = useState<TaskKind>('daily');
  // Needed for the count in the tab's label, even while the daily tab is open. The limited tab
  // uses the same query, so both share one cache entry. Until it has loaded, the label shows `--`.
  const { data: limited } = useQuery(tasksQuery('limited'));
  return (
    <Tabs
      tabs={[
        { value: 'daily', label: t('growth_dailyTask') },
        { value: 'limited', label: t('growth_limitTimeTask', { num: limited?.length ?? '--' }) },
      ]}
      value={kind}
      onChange={setKind}
    >
      <TabBar fill size="small" />
      <TabPages<TaskKind>>
        {(visibleKind) => <TaskList kind={visibleKind} onStart={onStart} />}
      </TabPages>
    </Tabs>
  );
}

function TaskList({ kind, onStart }: { readonly kind: TaskKind; readonly onStart: () => void }) {
  const t = useText();
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  // Doesn't wait for the new data: invalidated queries that are on display reload in the
  // background.
  const reload = () => {
    for (const filters of [taskQueryFilters, fundRecordQueryFilters])
      void client.invalidateQueries(filters);
    void reloadBalances('spot', 'total', 'allAccounts');
  };
  // The outcome isn't examined, so the data also reloads after a failure that the helper reports
  // without throwing.
  async function claim(task: RewardTask) {
    const placed = t('growth_claimSuccess');
    await sendAndShowOutcome(claimRewardAction(task, kind), { placed });
    reload();
  }
  // A task without an id is still listed, but it can't be claimed. The index goes into its key
  // because the id alone may not identify it.
  return (
    <LoadState of={useQuery(tasksQuery(kind))} loading={<RowListSkeleton />}>
      {(tasks) =>
        tasks.map((task, index) => (
          <TaskRow
            key={keyInList(task.id, index)}
            task={task}
            onClaim={task.id ? () => void claim(task) : undefined}
            onStart={onStart}
          />
        ))
      }
    </LoadState>
  );
}
