import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { FUTURES_QUOTES, useTradedContract } from '@/data/futures/account';
import {
  type FuturesTransactionRequest,
  transactionsByCodeQuery,
  transactionTypeName,
  transactionTypesQuery,
} from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { FuturesTransactionRow } from '@/views/futures';
import { RecordList } from '@/views/records';
import { DaysFilter } from './DaysFilter';
import { FilteredRecords } from './FilteredRecords';

/** Coins in which contracts are settled. The empty string stands for all of them. */
const COINS: readonly string[] = ['', ...FUTURES_QUOTES];

/**
 * Everything that has changed the balance of the futures account, by default in the quote coin of
 * the traded contract.
 */
export function TransactionHistory() {
  const t = useText();
  const quote = useTradedContract()?.quote ?? '';
  const defaultCoin = COINS.includes(quote) ? quote : '';
  const transactionTypes = useQuery(transactionTypesQuery).data ?? [];
  const [selected, setSelected] = useState<Partial<FuturesTransactionRequest>>({});
  const change = (part: Partial<FuturesTransactionRequest>) =>
    setSelected({ ...selected, ...part });
  const request = { code: null, coin: defaultCoin, range: null, ...selected };
  const { code, coin, range } = request;
  return (
    <FilteredRecords list={<TransactionList request={request} />}>
      <DropdownSelector
        title={t('assets_selectCurrency')}
        prefix={t('trade_filterAssets')}
        options={COINS.map((coinName) => coinName || t('trade_all'))}
        selected={COINS.indexOf(coin)}
        onSelect={(index) => change({ coin: COINS[index] ?? '' })}
      />
      {transactionTypes.length > 0 && (
        <DropdownSelector
          title={t('trade_selectType')}
          prefix={t('trade_orderHistoryFilterType')}
          options={[
            t('trade_all'),
            ...transactionTypes.map((type) => transactionTypeName(type.code, type.name, t)),
          ]}
          selected={transactionTypes.findIndex((type) => type.code === code) + 1}
          onSelect={(index) => change({ code: transactionTypes[index - 1]?.code ?? null })}
        />
      )}
      <DaysFilter range={range} onChange={(days) => change({ range: days })} />
    </FilteredRecords>
  );
}

const TransactionList = ({ request }: { readonly request: FuturesTransactionRequest }) => (
  <RecordList
    {...useLivePagedList(transactionsByCodeQuery(request))}
    renderItem={(transaction) => (
      <Card className="p-3">
        <FuturesTransactionRow transaction={transaction} defaultCoin={request.coin} />
      </Card>
    )}
  />
);
