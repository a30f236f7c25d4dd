import type { FuturesFund } from '@/data/futuresRecords';
import { findCoin } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { formatAmountWithScale } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { Transaction, TransactionDetails } from '@/views/transactions';

const MOST_PLACES = 8;

/** With its own coin; the filter's stands in where the exchange names none. */
export function futuresTransaction(fund: FuturesFund, filterCoin: string): Transaction {
  const coin = fund.symbol || filterCoin;
  return {
    coin,
    amount: formatAmountWithScale(fund.amount, findCoin(coin)?.showPrecision ?? 6, {
      plusSign: true,
      scale: MOST_PLACES,
    }),
    time: formatDate(fund.timeMillis),
    type: fund.type,
    status: null,
    statusText: '',
  };
}

export const futuresDetails = ({ coin, amount, time, type }: Transaction): TransactionDetails => ({
  status: 'completed',
  statusText: l10nTranslate('assets_ordersTabCompleted'),
  amount,
  coin,
  rows: [
    { title: 'assets_trialCoin', value: coin, isCoin: true },
    { title: 'assets_time', value: time },
    { title: 'assets_type', value: type },
  ],
});
