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
  /** Skeleton as high as the data, so that the content below doesn't move. */
  readonly loading?: ReactNode;
  readonly query: (period: Period) => UseQueryOptions<Data, Error, Data, Key>;
  readonly children: (data: Data) => ReactNode;
}

/** Section with data about a lead trader, for a period that the user chooses. */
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
      {/* The `key` resets selections in the content, such as the chosen coin, when the period changes. */}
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
