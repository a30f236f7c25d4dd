import type { FuturesAccount } from '@/data/assets/accounts';
import { useAmountMask } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { HoldingRow } from '../account/HoldingRow';

/** Margin coins of the futures account. */
export function MarginCoinList({ accounts }: { readonly accounts: readonly FuturesAccount[] }) {
  if (accounts.length === 0) return <EmptyState className="py-12" />;
  return (
    <div className="py-2">
      {accounts.map((account) => (
        <MarginCoinRow key={account.symbol} account={account} />
      ))}
    </div>
  );
}

function MarginCoinRow({ account }: { readonly account: FuturesAccount }) {
  const { symbol, coinFullName, totalAmount } = account;
  const maskAmount = useAmountMask();
  const decimals = useCoin(symbol)?.showPrecision ?? 4;
  return (
    <HoldingRow
      coin={symbol}
      name={symbol}
      fullName={coinFullName}
      amount={maskAmount(formatDecimal(totalAmount ?? 0, decimals))}
      onClick={() => push('/assetsFutureDetails', { symbol })}
    />
  );
}
