/*
 * Shows two paged lists of one position behind a tab row: its interest payments and its other
 * records. The parent holds the filter of each list and passes it down, and the lists turn it into
 * a query. The funnel button opens the filter dialog for whichever list is on screen, and a
 * confirmed choice changes the state, which gives that list a new query.
 */
import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { coinLabel, useAmountMask } from '@/data/assets/display';
import {
  EARN_RECORD_KINDS,
  type EarnRecordKind,
  earnInterestQuery,
  earnRecordLabel,
  earnRecordsQuery,
} from '@/data/earn';
import { useDateRangeFilter, useLivePagedList } from '@/data/paging';
import { type DateRange, endOfDay, formatDate, lastMonths } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { EarnRecordRow, formatEarnAmount } from '@/views/earn';
import { chooseRecordFilter, TransactionSkeleton } from '@/views/records';

/**
 * Decides both which list is rendered and which filter the funnel button edits.
 */
type List = 'interest' | 'records';

/** Default range: everything, as no position is older than 2025. */
const fullRange = (): DateRange => ({
  start: new Date(2025, 0, 1),
  end: endOfDay(serverDate()),
});

/**
 * Choices of kind for the filter dialog. Only the list of records passes them, as interest has no
 * kind.
 */
const KINDS = EARN_RECORD_KINDS.map((value) => ({ value, label: earnRecordLabel(value) }));

/** Interest payments of a position, and its other records. Each list has its own filter. */
export function PositionRecords({ positionId }: { readonly positionId: string }) {
  const t = useText();
  const [list, setList] = useState<List>('interest');
  // Kept here rather than in the lists, because switching tabs unmounts the other list. Its filter
  // is still there when the user comes back.
  const [range, setRange] = useDateRangeFilter(fullRange);
  // The cast widens the literal 'all', so that the state can later take the other kinds too.
  const [filter, setFilter] = useDateRangeFilter(() => ({
    ...fullRange(),
    kind: 'all' as EarnRecordKind,
  }));

  // Opens the dialog for the visible list. Closing it without a choice leaves the filter as it
  // was.
  async function changeFilter() {
    if (list === 'interest') {
      // Selected by "Reset". The list itself starts with the full range.
      const defaultRange = lastMonths(2, serverDate());
      // The dialog works with a coin and a kind, which interest doesn't have, so neutral values
      // fill these fields.
      const selected = await chooseRecordFilter({
        currentFilter: { ...range, ...NO_COIN_OR_KIND },
        defaultFilter: defaultRange,
      });
      // Copies only the dates, so the neutral coin and kind don't get into the range.
      if (selected) setRange({ start: selected.start, end: selected.end });
      return;
    }
    // The kind matters here and the coin doesn't, so only the coin is filled in and is dropped
    // again afterwards.
    const selected = await chooseRecordFilter({
      currentFilter: { ...filter, coin: '' },
      kinds: KINDS,
    });
    // Looks the returned kind up among the known ones, which also gives it the narrower type. If
    // it isn't found, the whole choice is ignored, including its dates.
    const kind = EARN_RECORD_KINDS.find((value) => value === selected?.kind);
    if (selected && kind) setFilter({ start: selected.start, end: selected.end, kind });
  }
  return (
    <section>
      <div className="pt-3">
        <TabRow
          size="small"
          tabs={[
            { value: 'interest' as const, label: t('assets_positionDetailStatement') },
            { value: 'records' as const, label: t('assets_spotDetailsRecords') },
          ]}
          value={list}
          onChange={setList}
          trailing={
            <IconButton
              icon={Funnel}
              label={t('assets_select')}
              onClick={changeFilter}
              className="me-2.5"
            />
          }
        />
      </div>
      {list === 'interest' ? (
        <Interest positionId={positionId} range={range} />
      ) : (
        <Records positionId={positionId} {...filter} />
      )}
    </section>
  );
}

/**
 * Read only when the funnel button is tapped, by which time the module has been evaluated. That is
 * why it can stand below the component that uses it.
 */
const NO_COIN_OR_KIND = { coin: '', kind: 'all' };

interface InterestProps {
  readonly positionId: string;
  readonly range: DateRange;
}

function Interest({ positionId, range }: InterestProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  // The row height of 44 has to agree with the `h-11` of the row, which is 11 × 4 px. Change both
  // together.
  return (
    <>
      <div className="flex justify-between px-4 pt-3 pb-1 text-12 text-secondary">
        <span>{t('assets_earningsTime')}</span>
        <span>{t('assets_earningsAmount')}</span>
      </div>
      <PagedItems
        {...useLivePagedList(earnInterestQuery(positionId, range))}
        rowHeight={44}
        loading={<RowListSkeleton />}
        renderItem={({ settlementTime, amount, coin }) => (
          <div className="flex h-11 items-center justify-between gap-3 px-4 text-12 tabular-nums">
            <bdi className="text-secondary">{formatDate(settlementTime)}</bdi>
            <bdi className="font-bold text-14">
              {maskAmount(`${formatEarnAmount(amount)} ${coinLabel(coin)}`)}
            </bdi>
          </div>
        )}
      />
    </>
  );
}

interface RecordsProps extends DateRange {
  readonly positionId: string;
  readonly kind: EarnRecordKind;
}

/**
 * Takes the position, dates and kind as flat props, so that the props object can serve as the
 * argument of the query.
 */
const Records = (filter: RecordsProps) => (
  <PagedItems
    {...useLivePagedList(earnRecordsQuery(filter))}
    rowHeight={92}
    loading={<TransactionSkeleton />}
    renderItem={(record) => <EarnRecordRow record={record} />}
  />
);
