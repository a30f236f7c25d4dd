import { Funnel } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useCoinLabel } from '@/data/assets/display';
import { useDateRangeFilter } from '@/data/paging';
import type { AccountKind } from '@/lib/accountKinds';
import { type DateRange, lastMonths } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseRecordFilter, RecordFrame } from '@/views/records';

interface TransactionFilter<Kind> extends DateRange {
  readonly kind: Kind;
  /** Empty for all coins. */
  readonly coin: string;
}

export interface TransactionsProps {
  /** Coin by which the records are filtered at first. Only pages with orders receive a tab here. */
  readonly initialTabOrCoin?: string | undefined;
}

interface TransactionTabsProps<Kind extends string> {
  readonly account: AccountKind;
  readonly kinds: readonly Kind[];
  /** Returns the text key of the kind's name. */
  readonly labelOf: (kind: Kind) => string;
  /** Coin by which the records are filtered at first. Empty for all coins. */
  readonly coin: string;
  readonly children: (filter: TransactionFilter<Kind>) => ReactNode;
}

/**
 * All changes of an account's balance. Each kind has its own tab page, and all share one filter.
 */
export function TransactionTabs<Kind extends string>({
  account,
  kinds,
  labelOf,
  coin,
  children,
}: TransactionTabsProps<Kind>) {
  const t = useText();
  const [kind, setKind] = useState(kinds[0] as Kind);
  const [filter, setFilter] = useDateRangeFilter(() => ({ ...lastMonths(1, serverDate()), coin }));
  const filteredCoin = useCoinLabel(filter.coin);
  const changeFilter = async () => {
    const newFilter = await chooseRecordFilter({
      currentFilter: { ...filter, kind },
      coinsOf: account,
    });
    if (newFilter) setFilter(newFilter);
  };
  return (
    <RecordFrame
      trailing={
        <span className="flex items-center">
          {/* Show the coin, so that users notice that the list is filtered. */}
          {filter.coin && (
            <NavigationBarAction
              label={filteredCoin}
              onClick={changeFilter}
              className="text-12 text-secondary"
            />
          )}
          <NavigationBarAction icon={Funnel} label={t('assets_select')} onClick={changeFilter} />
        </span>
      }
    >
      <Tabs
        tabs={kinds.map((value) => ({ value, label: t(labelOf(value)) }))}
        value={kind}
        onChange={setKind}
      >
        <div className="py-2">
          <TabBar kind="pill" size="mini" />
        </div>
        <TabPages<Kind>>{(pageKind) => children({ ...filter, kind: pageKind })}</TabPages>
      </Tabs>
    </RecordFrame>
  );
}
