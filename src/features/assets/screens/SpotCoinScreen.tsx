import { ArrowDownToLine, ArrowUpFromLine, ShoppingBag } from 'lucide-react';
import { useState } from 'react';
import { useFuturesAssets } from '@/data/balances';
import {
  FUND_KIND_FILTERS,
  type FundKindFilter,
  fundKindLabel,
  fundRecordId,
  fundRecordList,
  usualFundFilter,
} from '@/data/fundRecords';
import { usePagedList } from '@/data/paging';
import { dispatchDeepLink, type PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { chooseDepositWay } from '@/views/deposits';
import { chooseRecordFilter, TransactionRow, TransactionSkeleton } from '@/views/transactions';
import { chooseWithdrawalWay } from '@/views/withdrawals';
import type { AccountAction } from '../account/ActionRow';
import { useAccountActions } from '../account/useAccountActions';
import { BottomBar } from '../coin/BottomBar';
import { CoinTitle } from '../coin/CoinTitle';
import { IncomeBox } from '../coin/IncomeBox';
import { RecordsHeader } from '../coin/RecordsHeader';
import { SpotBalance } from '../coin/SpotBalance';
import { TradingPairs } from '../coin/TradingPairs';
import { useLiveCoin } from '../coin/useLiveCoin';
import { transactionOf } from '../records/fundDetails';
import { useFundActions } from '../records/useFundActions';

const KINDS = FUND_KIND_FILTERS.map((value) => ({ value, label: fundKindLabel(value) }));

/** One coin of the spot account: what there is, what it earns, and all that has moved it. */
export function SpotCoinScreen({ symbol: coin }: PageArguments<'/assetsSpotDetails'>) {
  const reload = useLiveCoin();
  const [filter, setFilter] = useState(() => ({ ...usualFundFilter(), coin }));
  const records = usePagedList(fundRecordList(filter));
  const { openerOf, actionOf } = useFundActions();
  const changeFilter = async () => {
    const chosen = await chooseRecordFilter({ present: filter, kinds: KINDS });
    if (chosen) setFilter({ ...chosen, kind: chosen.kind as FundKindFilter });
  };
  const refresh = async () => {
    const [isDone] = await Promise.all([records.refresh(), reload()]);
    return isDone;
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={<CoinTitle coin={coin} />} />}
      footer={<BottomBar actions={useActions(coin)} />}
    >
      <PullToRefresh onRefresh={refresh}>
        <SpotBalance coin={coin} />
        {coin !== 'USDT' && <IncomeBox coin={coin} />}
        <TradingPairs market="spot" coin={coin} />
        <RecordsHeader onFilter={changeFilter} />
        <PagedItems
          {...records}
          idOf={fundRecordId}
          rowHeight={92}
          loading={<TransactionSkeleton />}
          empty={<EmptyState className="py-12" />}
          renderItem={(record) => (
            <TransactionRow
              {...transactionOf(record)}
              action={actionOf(record)}
              onClick={openerOf(record)}
            />
          )}
        />
      </PullToRefresh>
    </PageFrame>
  );
}

function useActions(coin: string): readonly AccountAction[] {
  const t = useText();
  const { transferTo } = useAccountActions();
  const isInFutures = useFuturesAssets().data?.accountList.some(
    ({ symbol }) => symbol.toUpperCase() === coin,
  );
  const pair = coin === 'USDT' ? '' : `symbol=${coin}USDT&`;
  return [
    { icon: ArrowDownToLine, label: t('assets_deposit'), onClick: () => chooseDepositWay(coin) },
    {
      icon: ArrowUpFromLine,
      label: t('assets_dwWithdraw'),
      onClick: () => chooseWithdrawalWay(coin),
    },
    ...(isInFutures ? [transferTo('spot', coin)] : []),
    {
      icon: ShoppingBag,
      label: t('assets_buy'),
      onClick: () => dispatchDeepLink(`main/spot?${pair}side=BUY`),
    },
  ];
}
