/*
 * Displays one coin of the spot account: its balance, its profit, its trading pairs and its fund
 * records, above a bar with actions for the coin. The filter starts out limited to this coin and
 * determines the query for the records. The loaded records also feed `useFundActions`, which
 * supplies the click handler and the action of each row. USDT is a special case: it has no profit
 * box, and its buy link names no trading pair.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useDollarPair } from '@/data/assets/display';
import { useDateRangeFilter, useLivePagedList } from '@/data/paging';
import {
  defaultFundFilter,
  FUND_KIND_FILTERS,
  type FundKindFilter,
  fundKindLabel,
  fundRecordsQuery,
} from '@/data/records/funds';
import { dispatchDeepLink, type ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import {
  type AccountButtonProps,
  ASSET_ACTION_ICONS,
  openDepositOrWithdrawal,
} from '@/views/assets';
import { chooseRecordFilter, TransactionRow } from '@/views/records';
import { useAccountActions } from '../account/useAccountActions';
import { useIsMarginCoin } from '../account/useIsMarginCoin';
import { BottomBar } from '../coin/BottomBar';
import { CoinPage } from '../coin/CoinPage';
import { IncomeBox } from '../coin/IncomeBox';
import { SpotBalance } from '../coin/SpotBalance';
import { TradingPairs } from '../coin/TradingPairs';
import { transactionOf } from '../records/fundDetails';
import { useFundActions } from '../records/useFundActions';

const KINDS = FUND_KIND_FILTERS.map((value) => ({ value, label: fundKindLabel(value) }));

/** Page for one coin of the spot account, with its balance, profit and records. */
export function SpotCoinScreen({ symbol: coin }: ScreenProps<'/assetsSpotDetails'>) {
  // The page's coin follows the spread so that it wins over any coin in the default filter.
  const [filter, setFilter] = useDateRangeFilter(() => ({ ...defaultFundFilter(), coin }));
  const records = useLivePagedList(fundRecordsQuery(filter));
  // Receives the items loaded so far, so it must run after the list hook and sees further pages as
  // they arrive.
  const { openerOf, actionOf } = useFundActions(records.items);
  const changeFilter = async () => {
    const newFilter = await chooseRecordFilter({ currentFilter: filter, kinds: KINDS });
    // Closing the chooser without a result keeps the current filter. The cast relies on `KINDS`
    // being the source of the returned kind.
    if (newFilter) setFilter({ ...newFilter, kind: newFilter.kind as FundKindFilter });
  };
  return (
    <CoinPage
      coin={coin}
      footer={<BottomBar actions={useActions(coin)} />}
      records={records}
      onFilter={changeFilter}
      renderItem={(record) => (
        <TransactionRow
          {...transactionOf(record)}
          action={actionOf(record)}
          onClick={openerOf(record)}
        />
      )}
    >
      <SpotBalance coin={coin} />
      {coin !== 'USDT' && <IncomeBox coin={coin} />}
      <TradingPairs market="spot" coin={coin} />
    </CoinPage>
  );
}

/**
 * A hook, although it is called inside the JSX of the screen. That call must stay unconditional,
 * or the order of hooks would change between renders.
 */
function useActions(coin: string): readonly AccountButtonProps[] {
  const t = useText();
  const client = useQueryClient();
  const { transferTo } = useAccountActions();
  const isMarginCoin = useIsMarginCoin(coin);
  // Without a known dollar pair, the symbol is put together from the coin: "BTC" becomes
  // "BTCUSDT".
  const pair = useDollarPair(coin)?.symbol ?? `${coin}USDT`;
  // Includes its own trailing "&", so that the link stays well formed without it. BTC with the
  // pair BTCUSDT gives "main/spot?symbol=BTCUSDT&side=BUY", and USDT gives "main/spot?side=BUY",
  // because it can't be bought with itself.
  const symbolParameter = coin === 'USDT' ? '' : `symbol=${pair}&`;
  return [
    {
      icon: ASSET_ACTION_ICONS.deposit,
      label: t('assets_deposit'),
      onClick: () => openDepositOrWithdrawal(client, 'deposit', coin),
    },
    {
      icon: ASSET_ACTION_ICONS.withdraw,
      label: t('assets_dwWithdraw'),
      onClick: () => openDepositOrWithdrawal(client, 'withdraw', coin),
    },
    ...(isMarginCoin ? [transferTo('spot', coin)] : []),
    {
      icon: ASSET_ACTION_ICONS.buy,
      label: t('assets_buy'),
      onClick: () => dispatchDeepLink(`main/spot?${symbolParameter}side=BUY`),
    },
  ];
}
