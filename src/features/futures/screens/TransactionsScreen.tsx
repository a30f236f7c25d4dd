import { Funnel } from 'lucide-react';
import {
  FUTURES_FUND_KINDS,
  type FuturesFund,
  type FuturesFundFilter,
  type FuturesFundKind,
  futuresFundLabel,
  futuresFundList,
} from '@/data/futures/records';
import { useDatedFilter, useLivePagedList } from '@/data/paging';
import { DAY, endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { FundLine } from '@/views/futures';
import { chooseRecordFilter } from '@/views/records';

const KINDS = FUTURES_FUND_KINDS.map((value) => ({ value, label: futuresFundLabel(value) }));
const WEEK = 7 * DAY;

/** What comes in while the page is open belongs to it too. */
function usualFilter(): FuturesFundFilter {
  const now = serverDate();
  return {
    kind: 'all',
    coin: 'USDT',
    start: new Date(now.getTime() - WEEK),
    end: endOfDay(now),
  };
}

/** The week's movements of the futures account, each in the colour of its direction. */
export function TransactionsScreen() {
  const t = useText();
  const [filter, setFilter] = useDatedFilter(usualFilter);
  const list = useLivePagedList(futuresFundList(filter));
  const changeFilter = async () => {
    const chosen = await chooseRecordFilter({
      present: filter,
      coinsOf: 'futures',
      kinds: KINDS,
      usual: usualFilter(),
    });
    if (chosen) setFilter({ ...chosen, kind: chosen.kind as FuturesFundKind });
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
        renderItem={(fund) => (
          <div className={`border-s-2 border-b px-4 py-3.5 ${toneOf(fund)}`}>
            <FundLine fund={fund} usualCoin={filter.coin} />
          </div>
        )}
      />
    </PageFrame>
  );
}

const toneOf = ({ amount }: FuturesFund) => {
  if (amount === null) return '';
  return amount.startsWith('-') ? 'border-s-fall bg-fall/6' : 'border-s-rise bg-rise/6';
};
