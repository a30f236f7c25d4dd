import { ChartCandlestick, type LucideIcon, PiggyBank, Users, Wallet } from 'lucide-react';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { Decimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { type GivenBonus, ownFuturesFunds } from '@/lib/transfers';
import type { AppLocation } from '@/navigation';
import type { AccountFeatures } from './AccountFeatures';
import type { AccountTotals } from './AccountTotals';
import type { EarnHoldings } from './earnHoldings';
import { type FuturesAssets, futuresAccountOf } from './FuturesAssets';
import { balanceOf, type SpotAccount } from './SpotAccount';

/** What the exchange has told of what lies where; undefined until it has. */
export interface KnownHoldings {
  readonly spot?: SpotAccount | undefined;
  readonly futures?: FuturesAssets | undefined;
  readonly earn?: EarnHoldings | undefined;
  /** Lies in the futures account, but isn't the user's own. */
  readonly bonus?: GivenBonus | null | undefined;
  /** Those that futures are paid in, whether or not the user has any. */
  readonly marginCoins?: readonly string[];
}

interface AccountRow {
  /** Keys of its names among the texts: beside its kind, alone, and where there is room to be exact. */
  readonly label: string;
  readonly name: string;
  readonly fullName?: string;
  readonly icon: LucideIcon;
  readonly colour: string;
  /** What lies in it, all together. */
  readonly worth: (totals: AccountTotals) => {
    readonly btc: string | null;
    readonly usdt: string | null;
  };
  /** Whether the user has it; undefined while nobody knows. */
  readonly isOpen: (features: AccountFeatures) => boolean | undefined;
  /** Whether it has a tab among the assets: where it is open, unless this says otherwise. */
  readonly isListed?: (features: AccountFeatures) => boolean | undefined;
  /** Where an account without a tab begins. */
  readonly start?: AppLocation;
  /** How money goes from here to each other account that has this, and back. */
  readonly transfers?: {
    /** The exchange's name of the account. */
    readonly code: string;
    /** Where it stands among the accounts that are offered. */
    readonly place: number;
    /** The coins that it can hold; undefined while nobody knows. An account without this holds all. */
    readonly coins?: (known: KnownHoldings) => readonly string[] | undefined;
    /** Offered for a coin that it holds only; with any other account the coin changes along. */
    readonly keepsCoin?: true;
    /** What of a coin can leave it; null while nobody knows. */
    readonly free: (coin: string, known: KnownHoldings) => Decimal | null;
  };
  /** The page of what was ordered with it. */
  readonly orders?: AppLocation;
  /** Whether it has records to look at: where it is listed, unless this says otherwise. */
  readonly hasRecords?: (features: AccountFeatures) => boolean | undefined;
}

const NOTHING = new Decimal(0);

const hasFutures = ({ futures }: AccountFeatures) => futures;

/** All that tells one kind of account from another: a new kind is a new row, and what `ACCOUNT_KINDS` names. */
export const ACCOUNTS: Readonly<Record<AccountKind, AccountRow>> = {
  spot: {
    label: 'assets_spot',
    name: 'assets_spotAccount',
    icon: Wallet,
    colour: 'var(--color-account-spot)',
    worth: ({ balance, balanceUsdt }) => ({ btc: balance, usdt: balanceUsdt }),
    isOpen: () => true,
    transfers: {
      code: 'wallet',
      place: 2,
      free: (coin, { spot }) => tryParseDecimal(balanceOf(spot, coin)?.normalBalance),
    },
    orders: '/spotOrderScreen',
  },
  futures: {
    label: 'assets_futures',
    name: 'assets_futuresAccount',
    icon: ChartCandlestick,
    colour: 'var(--color-account-futures)',
    worth: (totals) => ({ btc: totals.futuresBalance, usdt: totals.futuresBalanceUsdt }),
    isOpen: hasFutures,
    transfers: {
      code: 'contract',
      place: 3,
      coins({ futures, marginCoins = [] }) {
        const held = futures?.accountList.map(({ symbol }) => symbol);
        const coins = held && [...new Set([...held, ...marginCoins])];
        // Before the contracts are known an empty account doesn't tell what it can hold.
        return coins?.length ? coins : undefined;
      },
      free(coin, { futures, bonus }) {
        if (!futures) return null;
        const account = futuresAccountOf(futures.accountList, coin);
        return account ? ownFuturesFunds(account, bonus ?? null) : NOTHING;
      },
    },
    orders: '/futures/history',
  },
  copying: {
    label: 'trade_copyFollow',
    name: 'assets_copyTradingAccount',
    icon: Users,
    colour: 'var(--color-account-copy)',
    worth: (totals) => ({ btc: totals.followBalance, usdt: totals.followBalanceUsdt }),
    isOpen: hasFutures,
    start: '/futuresCopyTradingMainScreen',
  },
  earn: {
    label: 'assets_earn',
    name: 'assets_earnAccount',
    fullName: 'assets_earnAccountTitle',
    icon: PiggyBank,
    colour: 'var(--color-account-earn)',
    worth: (totals) => ({ btc: totals.earnBalance, usdt: totals.earnBalanceUsdt }),
    isOpen: ({ earnAccount }) => earnAccount,
    isListed: ({ earn }) => earn,
    start: '/earnHomeScreen',
    transfers: {
      code: 'earn',
      place: 1,
      coins: ({ earn }) => earn?.symbols.map(({ symbol }) => symbol),
      keepsCoin: true,
      free(coin, { earn }) {
        const held = earn?.symbols.find(({ symbol }) => symbol === coin);
        return earn && !held ? NOTHING : tryParseDecimal(held?.value);
      },
    },
    hasRecords: ({ earn, needsEarnConsent }) => earn && !needsEarnConsent,
  },
};

/** Where something lies the user has an account, whatever else isn't known. */
export const holdsMoney = (account: AccountKind, totals: AccountTotals | undefined): boolean =>
  totals !== undefined && toDecimalOrZero(ACCOUNTS[account].worth(totals).usdt).gt(0);

/** Those between which money can be moved, in the order in which they are offered. */
export const TRANSFER_ACCOUNTS: readonly AccountKind[] = ACCOUNT_KINDS.flatMap((kind) => {
  const place = ACCOUNTS[kind].transfers?.place;
  return place === undefined ? [] : [{ kind, place }];
})
  .sort((one, other) => one.place - other.place)
  .map(({ kind }) => kind);

/** What of a coin can leave an account; null while nobody knows. */
export const transferable = (
  account: AccountKind,
  coin: string,
  known: KnownHoldings,
): Decimal | null => ACCOUNTS[account].transfers?.free(coin, known) ?? null;
