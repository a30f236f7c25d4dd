import { type FuturesTransaction, transactionTypeName } from '@/data/futures/records';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { useText } from '@/texts';
import { signedValueColour } from '@/ui-kit/theme/priceColours';

/** As many decimals as the balance has. With fewer, the amounts wouldn't add up to it. */
const DECIMALS = 8;

interface FuturesTransactionRowProps {
  readonly transaction: FuturesTransaction;
  /** Displayed if the exchange sends no coin. */
  readonly defaultCoin: string;
  readonly time?: string;
  /** Masks the amount, on pages where the user can hide amounts. */
  readonly maskAmount?: (amount: string) => string;
}

/** Formats the amount with its sign. Returns "--" if it isn't known. */
export const transactionAmountText = ({ amount }: FuturesTransaction): string =>
  amount === null ? '--' : prefixPlusSign(formatDecimal(amount, DECIMALS, { trimZeros: true }));

/** Transaction of the futures account, with its type, time and amount. */
export function FuturesTransactionRow({
  transaction,
  defaultCoin,
  time = formatSlashedDate(transaction.timeMillis),
  maskAmount = String,
}: FuturesTransactionRowProps) {
  const t = useText();
  const amount = maskAmount(transactionAmountText(transaction));
  return (
    <span className="flex flex-wrap items-center gap-x-3 tabular-nums">
      <span className="flex min-w-min flex-1 flex-wrap items-baseline gap-x-2 gap-y-0.5 max-[389px]:flex-col">
        <span className="font-medium text-14">
          {transactionTypeName(transaction.typeCode, transaction.type, t)}
        </span>
        <time dir="ltr" className="whitespace-nowrap text-11 text-tertiary">
          {time}
        </time>
      </span>
      <span dir="ltr" className="ms-auto shrink-0 whitespace-nowrap text-14">
        <span className={`font-semibold ${signedValueColour(amount)}`}>{amount}</span>{' '}
        <span className="text-11 text-secondary">
          {transaction.symbol || defaultCoin || 'USDT'}
        </span>
      </span>
    </span>
  );
}
