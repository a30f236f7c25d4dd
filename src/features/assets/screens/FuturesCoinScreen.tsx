/*
 * Displays one margin coin of the futures account: its balance summary, its trading pairs and a
 * paged list of its transactions. The screen owns the record filter, which starts out limited to
 * this coin. Changing the filter changes the query behind the list, while the summary runs a query
 * of its own and doesn't depend on the filter. Amounts are formatted first and masked last, so the
 * mask covers the finished text.
 */
import { useQuery } from '@tanstack/react-query';
import { formatBalance, useAmountMask } from '@/data/assets/display';
import {
  defaultTransactionFilter,
  FUTURES_TRANSACTION_KINDS,
  type FuturesTransactionKind,
  futuresTransactionsQuery,
  futuresTransactionTextKey,
} from '@/data/futures/records';
import { useCoin } from '@/data/markets';
import { useDateRangeFilter, useLivePagedList } from '@/data/paging';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardSkeleton } from '@/ui-kit/Skeleton/CardSkeleton';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { chooseRecordFilter } from '@/views/records';
import { useAccountActions } from '../account/useAccountActions';
import { useIsMarginCoin } from '../account/useIsMarginCoin';
import { BottomBar } from '../coin/BottomBar';
import { CoinPage } from '../coin/CoinPage';
import { CoinTotal } from '../coin/CoinTotal';
import { coinQueries } from '../coin/coinQueries';
import { TradingPairs } from '../coin/TradingPairs';
import { FuturesFundRow } from '../records/FuturesFundRow';

/**
 * Built once when the module loads, outside any component, so hooks such as `useText` can't be
 * used here.
 */
const KINDS = FUTURES_TRANSACTION_KINDS.map((value) => ({
  value,
  label: futuresTransactionTextKey(value),
}));

/** Page for one margin coin of the futures account, with its balance and records. */
export function FuturesCoinScreen({ symbol: coin }: ScreenProps<'/assetsFutureDetails'>) {
  const { transferTo } = useAccountActions();
  // `coin` comes after the spread so that it overrides any coin in the default filter. In the
  // other order, a default could replace the coin of this page.
  const [filter, setFilter] = useDateRangeFilter(() => ({ ...defaultTransactionFilter(), coin }));
  // Follows `filter`: a new filter produces a new query for the list.
  const records = useLivePagedList(futuresTransactionsQuery(filter));
  // Decides whether the page has a footer. The transfer button is its sole action, so a coin that
  // isn't a margin coin gets no bar.
  const isMarginCoin = useIsMarginCoin(coin);
  const changeFilter = async () => {
    // Passes both the filter in use and a newly created default, so the chooser can tell the
    // current choice from the initial one.
    const newFilter = await chooseRecordFilter({
      currentFilter: filter,
      kinds: KINDS,
      defaultFilter: defaultTransactionFilter(),
    });
    // Without a result, the current filter and its list stay as they are. The cast holds as long
    // as the chooser returns a kind from `KINDS`, so that array must contain nothing but futures
    // kinds.
    if (newFilter) setFilter({ ...newFilter, kind: newFilter.kind as FuturesTransactionKind });
  };
  return (
    <CoinPage
      coin={coin}
      footer={isMarginCoin && <BottomBar actions={[transferTo('futures', coin)]} />}
      records={records}
      onFilter={changeFilter}
      renderItem={(transaction) => <FuturesFundRow transaction={transaction} filterCoin={coin} />}
    >
      <Summary coin={coin} />
      <TradingPairs market="future" coin={coin} />
    </CoinPage>
  );
}

/** Formats the exchange's estimate in dollars, whatever currency the user has chosen. */
function formatDollars(worth: string | null): string {
  // Text that can't be parsed ends up as "--". Zero doesn't, because a parsed zero is an object
  // and therefore truthy.
  const value = tryParseDecimal(worth);
  // The sign goes before the dollar sign, so the number itself is formatted without one: "-12.34"
  // becomes "≈ -$12.34". Formatting the signed value would put the minus after the dollar sign.
  return value ? `≈ ${value.lt(0) ? '-' : ''}$${formatDecimal(value.abs(), 2)}` : '--';
}

function Summary({ coin }: { readonly coin: string }) {
  const t = useText();
  const maskAmount = useAmountMask();
  const summary = useQuery(coinQueries.futures(coin));
  // Two decimals until the coin's market data is known, or if it has none.
  const decimals = useCoin(coin)?.showPrecision ?? 2;
  // For amounts in the coin itself. Estimates in dollars go through `formatDollars` instead, which
  // has a fixed number of decimals.
  const amount = (value: string | null) => maskAmount(formatBalance(value, decimals));
  // Returns a click handler instead of opening the tip directly. It is called during rendering,
  // where opening a tip would be a side effect. The arguments are text keys, which are translated
  // when the user taps.
  const explain = (title: string, message: string) => () =>
    showTip({ title: t(title), message: t(message), confirmText: t('assets_gotIt') });
  return (
    <LoadState compact of={summary} loading={<CardSkeleton />}>
      {(data) => (
        <section className="space-y-3 px-4 pt-3 pb-2">
          <CoinTotal
            label={t('assets_futureDetailsAccountBalance')}
            amount={amount(data.totalBalance)}
            coin={coin}
            worth={maskAmount(formatDollars(data.totalBalanceUsd))}
          />
          <LabelledValue
            label={t('assets_futureUnrealizedProfit')}
            value={amount(data.unrealizedProfitAmount)}
            note={maskAmount(formatDollars(data.unrealizedProfitAmountUsd))}
          />
          <LabelledValue
            label={
              <DottedUnderlineText
                onClick={explain('assets_available', 'assets_detailsAvailableContent')}
              >
                {t('assets_available')}
              </DottedUnderlineText>
            }
            value={amount(data.normalBalance)}
          />
          <LabelledValue
            label={
              <DottedUnderlineText
                onClick={explain('assets_futureExperienceTitle', 'assets_futureExperienceContent')}
              >
                {t('assets_futureExperienceTitle')}
              </DottedUnderlineText>
            }
            value={amount(data.experienceGold)}
          />
        </section>
      )}
    </LoadState>
  );
}
