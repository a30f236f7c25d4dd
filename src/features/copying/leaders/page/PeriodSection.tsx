import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import type { Period } from '@/data/copying/leaders';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { PeriodMenu } from '../../figures/PeriodMenu';

interface PeriodSectionProps<Data, Key extends QueryKey> {
  readonly title: string;
  readonly note?: string;
  /** As high as the data, so that what is below doesn't move when it arrives. */
  readonly loading?: ReactNode;
  readonly query: (period: Period) => UseQueryOptions<Data, Error, Data, Key>;
  readonly children: (data: Data) => ReactNode;
}

/** Something about a lead trader, for as many days as the user chooses. */
export function PeriodSection<Data, Key extends QueryKey>({
  title,
  note,
  loading = <SkeletonBlock className="h-40 rounded-xl" />,
  query,
  children,
}: PeriodSectionProps<Data, Key>) {
  const [period, setPeriod] = useState<Period>(7);
  return (
    <TitledSection
      title={title}
      count={note}
      actions={<PeriodMenu period={period} onChange={setPeriod} />}
      className="py-4"
    >
      {/* What was chosen in one period doesn't hold for the next. */}
      <LoadState
        key={period}
        compact
        of={useQuery(query(period))}
        isEmpty={() => false}
        loading={loading}
      >
        {children}
      </LoadState>
    </TitledSection>
  );
}
