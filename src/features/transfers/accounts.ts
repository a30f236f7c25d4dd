import { useQuery } from '@tanstack/react-query';
import { ChartCandlestick, type LucideIcon, PiggyBank, Wallet } from 'lucide-react';
import { useState } from 'react';
import { futuresAccountQuery } from '@/data/assets/accountFeatures';
import { useFuturesAssets, useSpotBalances } from '@/data/assets/accounts';
import { useHasFuturesAccount } from '@/data/futures/account';
import { activeBonusQuery } from '@/data/futures/orders';
import { earnHoldingsQuery, futuresTransferable, type TransferAccount } from '@/data/transfers';
import { type Decimal, tryParseDecimal } from '@/lib/decimal';

/** In the order in which they are offered. */
export const ACCOUNTS: readonly TransferAccount[] = ['earn', 'wallet', 'contract'];

interface AccountLook {
  readonly icon: LucideIcon;
  readonly name: string;
  /** Where there is room to be exact. */
  readonly fullName?: string;
}

export const ACCOUNT_LOOKS: Readonly<Record<TransferAccount, AccountLook>> = {
  earn: { icon: PiggyBank, name: 'assets_earnAccount', fullName: 'assets_earnAccountTitle' },
  wallet: { icon: Wallet, name: 'assets_spotAccount' },
  contract: { icon: ChartCandlestick, name: 'assets_futuresAccount' },
};

const SOON = 5000;

/** What is known of the user's accounts. What isn't is undefined or null: never closed, never 0. */
export function useTransferAccounts() {
  const spot = useSpotBalances();
  const futures = useFuturesAssets();
  const earn = useQuery({
    ...earnHoldingsQuery,
    refetchInterval: ({ state }) => (state.data ? false : SOON),
  });
  const bonus = useQuery(activeBonusQuery);
  const futuresAnswer = useQuery(futuresAccountQuery);
  const wasOpened = useHasFuturesAccount();

  const isOpen: Readonly<Record<TransferAccount, boolean | undefined>> = {
    wallet: true,
    contract: wasOpened || futuresAnswer.data,
    earn: earn.data?.opened,
  };

  const coinsIn: Readonly<Record<TransferAccount, readonly string[] | undefined>> = {
    wallet: spot.data && Object.values(spot.data.allCoinMap).map(({ coinName }) => coinName),
    contract: futures.data?.accountList.map(({ symbol }) => symbol),
    earn: earn.data?.symbols.map(({ symbol }) => symbol),
  };

  function transferable(account: TransferAccount, coin: string): Decimal | null {
    if (account === 'contract') return futuresTransferable(futures.data, coin, bonus.data);
    if (account === 'earn') {
      return tryParseDecimal(earn.data?.symbols.find(({ symbol }) => symbol === coin)?.value);
    }
    const balances = Object.values(spot.data?.allCoinMap ?? {});
    return tryParseDecimal(balances.find(({ coinName }) => coinName === coin)?.normalBalance);
  }

  // What has failed is asked for again, and is pending again meanwhile: the form stays.
  const [isSettled, setSettled] = useState(false);
  const isLoading =
    !isSettled && [spot, futures, futuresAnswer, earn, bonus].some(({ isPending }) => isPending);
  if (!isLoading && !isSettled) setSettled(true);

  return {
    isLoading,
    isOpen,
    bonus: bonus.data,
    transferable,
    /** The coins that both accounts can hold. */
    coinsFor(one: TransferAccount, other: TransferAccount): readonly string[] {
      // The spot account holds nearly all: the other one's order is the shorter way to a coin.
      const [first, second] = one === 'wallet' ? [other, one] : [one, other];
      const known = coinsIn[second];
      return (coinsIn[first] ?? []).filter((coin) => known?.includes(coin) ?? true);
    },
  };
}

export type TransferAccounts = ReturnType<typeof useTransferAccounts>;
