import { useQuery } from '@tanstack/react-query';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { sharesOfDayQuery } from '@/data/copying/leading';
import { daysBefore, earliestWholeMonth } from '@/data/exchangeDays';
import { dayForExchange, formatDate } from '@/lib/dates';
import { l10nTranslate, useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { FollowerShareRow } from './FollowerShareRow';

interface Days {
  readonly day: Date;
  readonly today: Date;
}

/**
 * Opens a sheet with the profit share that each follower paid on a day. The user can switch to
 * other days.
 */
export const showSharesOfDay = (days: Days) =>
  openSheet<void>({
    title: l10nTranslate('trade_profitShareDetailDesc'),
    content: () => <SharesOfDay {...days} />,
  });

function SharesOfDay({ day: initialDay, today }: Days) {
  const t = useText();
  const [day, setDay] = useState(initialDay);
  return (
    <>
      <div className="flex items-center justify-center gap-4">
        <IconButton
          icon={ChevronLeft}
          label={t('trade_dayBefore')}
          onClick={day > earliestWholeMonth(today) ? () => setDay(daysBefore(day, 1)) : undefined}
        />
        <p className="font-medium text-14 tabular-nums">{formatDate(day, 'yyyy-MM-dd')}</p>
        <IconButton
          icon={ChevronRight}
          label={t('trade_dayAfter')}
          onClick={day < today ? () => setDay(daysBefore(day, -1)) : undefined}
        />
      </div>
      <div className="h-[45vh] overflow-y-auto overscroll-contain">
        <LoadState
          of={useQuery(sharesOfDayQuery(dayForExchange(day)))}
          loading={<RowListSkeleton />}
        >
          {(shares) => (
            <VirtualList
              items={shares}
              idOf={({ id }) => id}
              rowHeight={56}
              renderItem={(share, rank) => (
                <FollowerShareRow share={share} rank={rank} className="" />
              )}
            />
          )}
        </LoadState>
      </div>
    </>
  );
}
