import { useState } from 'react';
import { currentCopiesQuery, endedCopiesQuery } from '@/data/copying/copies';
import { usePagedList, usePagedTotal } from '@/data/paging';
import { useText } from '@/texts';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { CopyCard } from './CopyCard';

type Part = 'current' | 'history';

const LISTS = { current: currentCopiesQuery, history: endedCopiesQuery } as const;

interface CopyTabsProps {
  /** Whether the user has hidden amounts. Only some pages offer this. */
  readonly hidesAmounts?: boolean;
}

/** Lists of the user's running and ended copies. They scroll with the page around them. */
export function CopyTabs({ hidesAmounts }: CopyTabsProps) {
  const t = useText();
  const [part, setPart] = useState<Part>('current');
  const counts = {
    current: usePagedTotal(currentCopiesQuery),
    history: usePagedTotal(endedCopiesQuery),
  };
  const label = (textKey: string, count: number | undefined) => `${t(textKey)} (${count ?? '--'})`;
  return (
    <Tabs
      tabs={[
        { value: 'current', label: label('trade_currentCopies', counts.current) },
        { value: 'history', label: label('trade_historyFollow', counts.history) },
      ]}
      value={part}
      onChange={setPart}
    >
      <StickyTabBar />
      <TabPages<Part>>
        {(displayed) => <Copies part={displayed} hidesAmounts={hidesAmounts} />}
      </TabPages>
    </Tabs>
  );
}

interface CopiesProps {
  readonly part: Part;
  readonly hidesAmounts: boolean | undefined;
}

const Copies = ({ part, hidesAmounts }: CopiesProps) => (
  <PagedItems
    {...usePagedList(LISTS[part])}
    rowHeight={150}
    loading={<CardListSkeleton cards={2} />}
    renderItem={(copy) => (
      <div className="px-4 pt-3">
        <CopyCard copy={copy} isRunning={part === 'current'} hidesAmounts={hidesAmounts} />
      </div>
    )}
  />
);
