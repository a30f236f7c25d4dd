import { ChartCandlestick, type LucideIcon, PiggyBank, Users, Wallet } from 'lucide-react';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { Decimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { type FuturesBonus, transferableFuturesFunds } from '@/lib/transfers';
import type { AppLocation } from '@/navigation';
import type { AccountFeatures } from './AccountFeatures';
import type { AccountTotals } from './AccountTotals';
import { balanceOf, type CoinHoldings } from './CoinHoldings';
import type { EarnHoldings } from './earnHoldings';
import { type FuturesAssets, futuresAccountOf } from './FuturesAssets';

/** Balances of the accounts that have been loaded so far. */
export interface KnownHoldings {
  readonly spot?: CoinHoldings | undefined;
  readonly futures?: FuturesAssets | undefined;
  readonly earn?: EarnHoldings | undefined;
  /** Trading bonus in the futures account. It doesn't belong to the user. */
  readonly bonus?: FuturesBonus | null | undefined;
  /** Margin coins of all contracts, including coins that the user doesn't have. */
  readonly marginCoins?: readonly string[];
}

interface AccountRow {
  /**
   * Text keys for the account's name: `label` where it is clear that accounts are meant, otherwise
   * `name`, and `fullName` where there is enough room.
   */
  readonly label: string;
  readonly name: string;
  readonly fullName?: string;
  readonly icon: LucideIcon;
  readonly colour: string;
  /** Returns the total value of the account. */
  readonly totalValue: (totals: AccountTotals) => {
    readonly btc: string | null;
    readonly usdt: string | null;
  };
  /** Returns whether the user has the account; undefined if this isn't known yet. */
  readonly isOpen: (features: AccountFeatures) => boolean | undefined;
  /** Returns whether the account has a tab on the assets page. Default: `isOpen`. */
  readonly isListed?: (features: AccountFeatures) => boolean | undefined;
  /** First page of an account that has no tab. */
  readonly start?: AppLocation;
  /** Money can be transferred between all accounts that have this field. */
  readonly transfers?: {
    /** The exchange's name for the account. */
    readonly code: string;
    /** Position in the list from which the user selects an account. */
    readonly listPosition: number;
    /**
     * Returns the coins that the account can hold; undefined if they aren't known yet. Without this
     * function, the account can hold all coins.
     */
    readonly coins?: (holdings: KnownHoldings) => readonly string[] | undefined;
    /**
     * If set, users can select the account only if it can hold the selected coin. When they select
     * an account without this field, the coin changes if necessary.
     */
    readonly mustHoldCoin?: true;
    /** Returns how much of a coin can be transferred out; null if this isn't known yet. */
    readonly transferable: (coin: string, holdings: KnownHoldings) => Decimal | null;
  };
  /** Page with the orders of the account. */
  readonly orders?: AppLocation;
  /** Returns whether the account has records to display. Default: `isListed`. */
  readonly hasRecords?: (features: AccountFeatures) => boolean | undefined;
}

const ZERO = new Decimal(0);

const hasFutures = ({ futures }: AccountFeatures) => futures;

/**
 * Everything that distinguishes the kinds of accounts. A new kind needs a row here, and an entry in
 * `ACCOUNT_KINDS`.
 */
export const ACCOUNTS: Readonly<Record<AccountKind, AccountRow>> = {
  spot: {
    label: 'assets_spot',
    name: 'assets_spotAccount',
    icon: Wallet,
    colour: 'var(--color-account-spot)',
    totalValue: ({ balance, balanceUsdt }) => ({ btc: balance, usdt: balanceUsdt }),
    isOpen: () => true,
    transfers: {
      code: 'wallet',
      listPosition: 2,
      transferable: (coin, { spot }) => tryParseDecimal(balanceOf(spot, coin)?.normalBalance),
    },
    orders: '/spotOrderScreen',
  },
  futures: {
    label: 'assets_futures',
    name: 'assets_futuresAccount',
    icon: ChartCandlestick,
    colour: 'var(--color-account-futures)',
    totalValue: (totals) => ({ btc: totals.futuresBalance, usdt: totals.futuresBalanceUsdt }),
    isOpen: hasFutures,
    transfers: {
      code: 'contract',
      listPosition: 3,
      coins({ futures, marginCoins = [] }) {
        const heldCoins = futures?.accountList.map(({ symbol }) => symbol);
        const coins = heldCoins && [...new Set([...heldCoins, ...marginCoins])];
        // An empty account doesn't show which coins it can hold. That is only known once the
        // contracts are loaded.
        return coins?.length ? coins : undefined;
      },
      transferable(coin, { futures, bonus }) {
        if (!futures) return null;
        const account = futuresAccountOf(futures.accountList, coin);
        return account ? transferableFuturesFunds(account, bonus ?? null) : ZERO;
      },
    },
    orders: '/futures/history',
  },
  copying: {
    label: 'trade_copyFollow',
    name: 'assets_copyTradingAccount',
    icon: Users,
    colour: 'var(--color-account-copy)',
    totalValue: (totals) => ({ btc: totals.followBalance, usdt: totals.followBalanceUsdt }),
    isOpen: hasFutures,
    start: '/futuresCopyTradingMainScreen',
  },
  earn: {
    label: 'assets_earn',
    name: 'assets_earnAccount',
    fullName: 'assets_earnAccountTitle',
    icon: PiggyBank,
    colour: 'var(--color-account-earn)',
    totalValue: (totals) => ({ btc: totals.earnBalance, usdt: totals.earnBalanceUsdt }),
    isOpen: ({ earnAccount }) => earnAccount,
    isListed: ({ earn }) => earn,
    start: '/earnHomeScreen',
    transfers: {
      code: 'earn',
      listPosition: 1,
      coins: ({ earn }) => earn?.symbols.map(({ symbol }) => symbol),
      mustHoldCoin: true,
      transferable(coin, { earn }) {
        const holding = earn?.symbols.find(({ symbol }) => symbol === coin);
        return earn && !holding ? ZERO : tryParseDecimal(holding?.value);
      },
    },
    hasRecords: ({ earn, needsEarnConsent }) => earn && !needsEarnConsent,
  },
};

/**
 * Returns whether an account contains money. If it does, the user has this account, even if
 * `isOpen` isn't known.
 */
export const holdsMoney = (account: AccountKind, totals: AccountTotals | undefined): boolean =>
  totals !== undefined && toDecimalOrZero(ACCOUNTS[account].totalValue(totals).usdt).gt(0);

/** Accounts between which money can be transferred, in the order in which they are offered. */
export const TRANSFER_ACCOUNTS: readonly AccountKind[] = ACCOUNT_KINDS.flatMap((kind) => {
  const listPosition = ACCOUNTS[kind].transfers?.listPosition;
  return listPosition === undefined ? [] : [{ kind, listPosition }];
})
  .sort((one, other) => one.listPosition - other.listPosition)
  .map(({ kind }) => kind);

/**
 * Returns how much of a coin can be transferred out of an account; null if this isn't known yet.
 */
export const transferableAmount = (
  account: AccountKind,
  coin: string,
  holdings: KnownHoldings,
): Decimal | null => ACCOUNTS[account].transfers?.transferable(coin, holdings) ?? null;
