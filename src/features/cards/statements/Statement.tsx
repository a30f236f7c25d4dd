import { useQuery, useQueryClient } from '@tanstack/react-query';
import { serverDate, useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { TransactionSkeleton } from '@/views/records';
import { LargestRecord } from './LargestRecord';
import { MonthChart } from './MonthChart';
import { fillMissingMonths, getCurrentMonth, type StatementMonth } from './months';
import { largestRecordsQuery, monthTotalsQuery, type StatementKind, statementKey } from './queries';
import { useMonthSelection } from './useMonthSelection';

interface StatementProps {
  readonly kind: StatementKind;
  readonly cardNo: string;
}

const REFRESH_SECONDS = 10;

/** Monthly totals of a card, and the largest records of the chosen month. */
export function Statement({ kind, cardNo }: StatementProps) {
  const client = useQueryClient();
  const monthTotals = useQuery(monthTotalsQuery(kind, cardNo));
  const visibleQueries = { queryKey: statementKey(kind, cardNo), type: 'active' } as const;
  useIntervalTask(REFRESH_SECONDS, () => {
    if (monthTotals.data) void client.refetchQueries(visibleQueries, { cancelRefetch: false });
  });
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <LoadState of={monthTotals}>
        {(totals) => (
          <Months
            kind={kind}
            cardNo={cardNo}
            months={fillMissingMonths(totals, getCurrentMonth(serverDate()))}
          />
        )}
      </LoadState>
    </PullToRefresh>
  );
}

const UNITS: Readonly<Record<StatementKind, string>> = { payments: 'USD', topUps: 'USDT' };
const TIPS: Readonly<Record<StatementKind, string>> = {
  payments: 'assets_statementConsumeTips',
  topUps: 'assets_statementTopUpTips',
};

interface MonthsProps extends StatementProps {
  readonly months: readonly StatementMonth[];
}

function Months({ kind, cardNo, months }: MonthsProps) {
  const t = useText();
  const { selected, visibleMonths, choose, back, forward, selectInPicker } =
    useMonthSelection(months);
  const isEmpty = months.find(({ month }) => month === selected)?.total === null;
  return (
    <div className="space-y-5 px-4 py-4">
      <div className="flex items-center justify-between gap-4">
        <SelectField
          value={selected.slice(0, 4)}
          onOpen={selectInPicker}
          aria-label={t('cards_chooseMonth')}
          className="w-30"
        />
        <p className="text-12 text-secondary">{t('cards_unit', { unit: UNITS[kind] })}</p>
      </div>
      <MonthChart
        months={visibleMonths}
        selected={selected}
        onChoose={choose}
        onBack={back}
        onForward={forward}
      />
      <Divider />
      <p className="text-12 text-secondary">{t(TIPS[kind])}</p>
      <LargestRecords
        key={selected}
        kind={kind}
        cardNo={cardNo}
        month={selected}
        isEmpty={isEmpty}
      />
    </div>
  );
}

interface LargestRecordsProps extends StatementProps {
  readonly month: string;
  /** Whether the month has no total, and therefore no records to load. */
  readonly isEmpty: boolean;
}

function LargestRecords({ kind, cardNo, month, isEmpty }: LargestRecordsProps) {
  const largest = useQuery({ ...largestRecordsQuery(kind, cardNo, month), enabled: !isEmpty });
  return (
    <LoadState
      of={isEmpty ? { ...largest, data: [], error: null } : largest}
      compact
      loading={<TransactionSkeleton />}
    >
      {(records) => (
        <ol>
          {records.map((record, index) => (
            <LargestRecord
              // biome-ignore lint/suspicious/noArrayIndexKey: a row stands for a rank, not for a record
              key={index}
              rank={index + 1}
              record={record}
            />
          ))}
        </ol>
      )}
    </LoadState>
  );
}
