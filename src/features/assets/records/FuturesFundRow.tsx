import type { FuturesFund } from '@/data/futures/records';
import { findCoin } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { formatAmountWithScale } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type Transaction, type TransactionDetails, TransactionRow } from '@/views/records';

const MOST_PLACES = 8;

function transactionOf(fund: FuturesFund, filterCoin: string): Transaction {
  const coin = fund.symbol || filterCoin;
  const places = findCoin(coin)?.showPrecision ?? 2;
  return {
    coin,
    amount:
      fund.amount === null
        ? '--'
        : formatAmountWithScale(fund.amount, places, { plusSign: true, scale: MOST_PLACES }),
    time: formatDate(fund.timeMillis),
    type: fund.type,
    status: null,
    statusText: '',
  };
}

const detailsOf = ({ coin, amount, time, type }: Transaction): TransactionDetails => ({
  status: 'completed',
  statusText: l10nTranslate('assets_ordersTabCompleted'),
  amount,
  coin,
  rows: [
    { title: 'assets_coin', value: coin, isCoin: true },
    { title: 'assets_time', value: time },
    { title: 'assets_type', value: type },
  ],
});

interface FuturesFundRowProps {
  readonly fund: FuturesFund;
  /** Stands in where the exchange names no coin. */
  readonly filterCoin: string;
}

/** A movement of the futures account. */
export function FuturesFundRow({ fund, filterCoin }: FuturesFundRowProps) {
  const transaction = transactionOf(fund, filterCoin);
  const open = () => push('/assetsTransactionDetail', { details: detailsOf(transaction) });
  return <TransactionRow {...transaction} onClick={open} />;
}
