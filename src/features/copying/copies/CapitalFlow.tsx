import { type CapitalFlowEntry, capitalFlowQuery } from '@/data/copying/copies';
import { transactionTypeName } from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

/** `senceType` of transfers and profit shares, which belong to no contract. */
const WITHOUT_CONTRACT: readonly (number | null)[] = [1, 2, 14, 15];

interface CapitalFlowProps {
  readonly uid: string;
  /** Unix time in milliseconds: only earlier entries are listed. Null lists all. */
  readonly before: number | null;
}

/** Everything that has changed the balance of the user's copies of a lead trader. */
export const CapitalFlow = ({ uid, before }: CapitalFlowProps) => (
  <PagedItems
    {...useLivePagedList(capitalFlowQuery(uid, before))}
    rowHeight={104}
    loading={<CardListSkeleton />}
    renderItem={(entry) => (
      <div className="px-4 pt-3">
        <FlowCard entry={entry} />
      </div>
    )}
  />
);

function FlowCard({ entry }: { readonly entry: CapitalFlowEntry }) {
  const t = useText();
  const { senceType, sence, contract, changeAmount, timestamp } = entry;
  const contractName = contract ? `${contract} ${t('trade_perpetual')}` : '--';
  return (
    <Card className="p-3">
      <LabelledValueGrid
        columns={2}
        figures={[
          {
            label: t('trade_trialContract'),
            value: WITHOUT_CONTRACT.includes(senceType) ? '/' : contractName,
          },
          { label: t('trade_type'), value: transactionTypeName(senceType, sence, t) },
          { label: t('trade_quantity'), value: changeAmount && formatDecimal(changeAmount, 6) },
          { label: t('trade_time'), value: formatSlashedDate(timestamp) },
        ]}
      />
    </Card>
  );
}
