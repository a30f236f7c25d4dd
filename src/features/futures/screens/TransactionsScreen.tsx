/*
 * Shows balance changes of the futures account as a paged list that can be filtered by coin, kind
 * and dates. The filter held here determines the query, so setting a new one makes the list load
 * other records. The filter sheet starts from the current filter and also receives fresh defaults.
 * Each row gets its colours from the sign of its amount.
 */
import { Funnel } from 'lucide-react';
import {
  FUTURES_TRANSACTION_KINDS,
  type FuturesTransaction,
  type FuturesTransactionFilter,
  type FuturesTransactionKind,
  futuresTransactionsQuery,
  futuresTransactionTextKey,
} from '@/data/futures/records';
import { useDateRangeFilter, useLivePagedList } from '@/data/paging';
import { DAY, endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { FuturesTransactionRow } from '@/views/futures';
import { chooseRecordFilter } from '@/views/records';

const KINDS = FUTURES_TRANSACTION_KINDS.map((value) => ({
  value,
  label: futuresTransactionTextKey(value),
}));
const WEEK = 7 * DAY;

/** Ends with the current day, so that new records appear while the page is open. */
function defaultFilter(): FuturesTransactionFilter {
  // Start and end derive from one reading of the clock, so they cannot fall on different sides of
  // midnight. At 15:00 on the 8th, the range runs from 15:00 on the 1st to the end of the 8th, a
  // little more than seven days.
  const now = serverDate();
  return {
    kind: 'all',
    coin: 'USDT',
    start: new Date(now.getTime() - WEEK),
    end: endOfDay(now),
  };
}

/** Balance changes of the futures account, by default of the last week, coloured by direction. */
export function TransactionsScreen() {
  const t = useText();
  const [filter, setFilter] = useDateRangeFilter(defaultFilter);
  const list = useLivePagedList(futuresTransactionsQuery(filter));
  const changeFilter = async () => {
    // The defaults are computed when the sheet opens, not when the page does, so they still end
    // with the current day if the page was left open overnight.
    const selectedFilter = await chooseRecordFilter({
      currentFilter: filter,
      coinsOf: 'futures',
      kinds: KINDS,
      defaultFilter: defaultFilter(),
    });
    // Without a selection the filter stays as it is. The cast narrows the sheet's kind to a
    // futures kind and rests on `KINDS` being the options it was given.
    if (selectedFilter)
      setFilter({ ...selectedFilter, kind: selectedFilter.kind as FuturesTransactionKind });
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('assets_transactionHistory')}
          trailing={
            <NavigationBarAction icon={Funnel} label={t('trade_select')} onClick={changeFilter} />
          }
        />
      }
    >
      <PagedRefreshList
        {...list}
        rowHeight={50}
        renderItem={(transaction) => (
          <div className={`border-s-2 border-b px-4 py-3.5 ${directionClassName(transaction)}`}>
            <FuturesTransactionRow transaction={transaction} defaultCoin={filter.coin} />
          </div>
        )}
      />
    </PageFrame>
  );
}

const directionClassName = ({ amount }: FuturesTransaction) => {
  // An unknown amount gets no colour. Otherwise the text's first character decides: "-5" is marked
  // as a fall, while "5" and also "0" count as a rise.
  if (amount === null) return '';
  return amount.startsWith('-') ? 'border-s-fall bg-fall/6' : 'border-s-rise bg-rise/6';
};
