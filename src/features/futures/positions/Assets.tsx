import { useFuturesAssets } from '@/data/assets/accounts';
import { FUTURES_QUOTES, useTradedContract } from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { FuturesCoinAccount } from '@/views/futures';
import { EmptyFuturesAccount } from '../account/EmptyFuturesAccount';

/** Balances of the futures account, by margin coin. */
export function Assets() {
  const quote = useTradedContract()?.quote ?? FUTURES_QUOTES[0];
  const assets = useFuturesAssets();
  if (!useHasFuturesAccount()) return <EmptyFuturesAccount quote={quote} />;
  return (
    <LoadState
      of={assets}
      isEmpty={({ accountList }) => accountList.length === 0}
      empty={<EmptyFuturesAccount quote={quote} />}
      loading={<CardListSkeleton cards={2} className="py-3" />}
    >
      {({ accountList }) => (
        <div className="divide-y-[0.5px]">
          {accountList.map((account) => (
            <FuturesCoinAccount key={account.symbol} account={account} />
          ))}
        </div>
      )}
    </LoadState>
  );
}
