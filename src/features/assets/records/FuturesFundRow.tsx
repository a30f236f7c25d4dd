/*
 * Renders one futures balance change and, on a tap, opens a details page. The content of that page
 * is built here from the same record and handed over with the navigation, so the row itself
 * requests nothing.
 */
import { useAmountMask } from '@/data/assets/display';
import { type FuturesTransaction, transactionTypeName } from '@/data/futures/records';
import { formatEpochMs } from '@/lib/dates';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { FuturesTransactionRow, transactionAmountText } from '@/views/futures';

interface FuturesFundRowProps {
  readonly transaction: FuturesTransaction;
  /** Shown if the exchange sends no coin. */
  readonly filterCoin: string;
}

/** Row for one change of the futures account's balance. A tap opens its details. */
export function FuturesFundRow({ transaction, filterCoin }: FuturesFundRowProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  // Formatted once, so that the row and the details show the same text.
  const time = formatEpochMs(transaction.timeMillis);
  const open = () => {
    // `||` also replaces an empty symbol, not only a missing one. With the symbol "" and the
    // filter "USDT", the details name USDT. The row gets the same fallback as `defaultCoin`.
    const coin = transaction.symbol || filterCoin;
    push('/assetsTransactionDetail', {
      details: {
        status: 'completed',
        statusText: t('assets_ordersTabCompleted'),
        amount: transactionAmountText(transaction),
        coin,
        rows: [
          { title: 'assets_coin', value: coin, isCoin: true },
          { title: 'assets_time', value: time },
          {
            title: 'assets_type',
            value: transactionTypeName(transaction.typeCode, transaction.type, t),
          },
        ],
      },
    });
  };
  return (
    <PressableSurface onClick={open} className="block w-full border-b px-4 py-3.5 text-start">
      <FuturesTransactionRow
        transaction={transaction}
        defaultCoin={filterCoin}
        time={time}
        maskAmount={maskAmount}
      />
    </PressableSurface>
  );
}
