import { type CapitalFlowEntry, capitalFlow } from '@/data/copying/copies';
import { fundSceneName } from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

/** Transfers and the lead trader's part concern no contract. */
const WITHOUT_CONTRACT: readonly (number | null)[] = [1, 2, 14, 15];

interface CapitalFlowProps {
  readonly uid: string;
  /** Null for all times. */
  readonly before: number | null;
}

/** All that has moved the money of the user's copies of a lead trader. */
export const CapitalFlow = ({ uid, before }: CapitalFlowProps) => (
  <PagedItems
    {...useLivePagedList(capitalFlow(uid, before))}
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
  const named = contract ? `${contract} ${t('trade_perpetual')}` : '--';
  return (
    <Card className="p-3">
      <FigureGrid
        columns={2}
        figures={[
          {
            label: t('trade_trialContract'),
            value: WITHOUT_CONTRACT.includes(senceType) ? '/' : named,
          },
          { label: t('trade_type'), value: fundSceneName(senceType, sence, t) },
          { label: t('trade_quantity'), value: changeAmount && formatDecimal(changeAmount, 6) },
          { label: t('trade_time'), value: formatSlashedDate(timestamp) },
        ]}
      />
    </Card>
  );
}
