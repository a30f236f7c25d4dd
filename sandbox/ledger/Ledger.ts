import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { type Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../accounts';
import { refusals } from '../http/refusals';
import type { MoveKind } from './MoveKind';
import { ZERO } from './sumOf';

export type WalletKind = AccountKind;
export const WALLETS: readonly WalletKind[] = ACCOUNT_KINDS;

/** Coin in one of an account's wallets. */
export interface WalletCoin {
  readonly account: Account;
  readonly wallet: WalletKind;
  readonly coin: string;
}

export interface Move extends WalletCoin {
  /** Positive for incoming, negative for outgoing money. Includes the fee. */
  readonly amount: Decimal;
  readonly kind: MoveKind;
  /** Whether this was paid in or out. Payments don't count as profit or loss. */
  readonly isExcludedFromProfit?: boolean;
  /** Part of the amount that the exchange keeps. */
  readonly fee?: Decimal;
  /**
   * Part of the wallet that the money is taken from:
   * - `available`: what the user can spend (default)
   * - `frozen`: what was frozen for this purpose
   * - `free`: everything that isn't frozen, even the margin of positions; for losses and fees
   */
  readonly from?: 'available' | 'frozen' | 'free';
  /** Price paid for one coin, in USDT. The default is the market price. */
  readonly cost?: Decimal | null;
  /** In milliseconds. The default is the current time. */
  readonly time?: number;
  /** Identifies the order, withdrawal or red packet that the move belongs to. */
  readonly reference?: string;
}

/** Record of a completed move. */
export interface LedgerRecord {
  readonly id: number;
  readonly time: number;
  readonly wallet: WalletKind;
  readonly coin: string;
  readonly amount: Decimal;
  readonly kind: MoveKind;
  readonly isExcludedFromProfit: boolean;
  readonly fee: Decimal;
  /** Balance of the coin in this wallet after the move. */
  readonly balance: Decimal;
  /** Market price of one coin in USDT at that time, or null if it had none. */
  readonly price: Decimal | null;
  /** Price paid for one coin, in USDT. Users may correct it for their deposits. */
  cost: Decimal | null;
  readonly reference: string | null;
  /** The user's own wallet at the other end of a transfer, otherwise null. */
  readonly otherWallet: WalletKind | null;
}

export interface Balance {
  readonly free: Decimal;
  /** Set aside, for example for open orders. */
  readonly frozen: Decimal;
}

interface Book {
  readonly wallets: Readonly<Record<WalletKind, Map<string, Balance>>>;
  readonly records: LedgerRecord[];
}

/** Functions of the exchange that the ledger needs. */
export interface LedgerDependencies {
  now(): number;
  /** Price in USDT, or null for a coin without a price. */
  priceAt(coin: string, time: number): Decimal | null;
  /** Part of the free balance that the user can't spend, such as the margin of positions. */
  reserved(walletCoin: WalletCoin): Decimal;
}

const EMPTY_BALANCE: Balance = { free: ZERO, frozen: ZERO };

export const totalOf = ({ free, frozen }: Balance) => free.plus(frozen);

function findOtherWallet({ account, wallet, coin, amount }: Move, moves: readonly Move[]) {
  const other = moves.find(
    (move) =>
      move.account === account &&
      move.wallet !== wallet &&
      move.coin === coin &&
      move.amount.eq(amount.neg()),
  );
  return other?.wallet ?? null;
}

/**
 * Balances of all users. Every change of a balance goes through the ledger, which refuses to spend
 * more than there is.
 */
export class Ledger {
  private readonly books = new WeakMap<Account, Book>();
  private lastId = 0;

  constructor(private readonly dependencies: LedgerDependencies) {}

  balanceOf = ({ account, wallet, coin }: WalletCoin): Balance =>
    this.bookOf(account).wallets[wallet].get(coin) ?? EMPTY_BALANCE;

  /** Returns the amount that the user can spend: neither frozen nor `reserved`. */
  available(walletCoin: WalletCoin): Decimal {
    const available = this.balanceOf(walletCoin).free.minus(this.dependencies.reserved(walletCoin));
    return available.gt(0) ? available : ZERO;
  }

  /** Returns all coins that were ever in the wallet, even if their balance is now 0. */
  coinsIn = (account: Account, wallet: WalletKind): [coin: string, balance: Balance][] => [
    ...this.bookOf(account).wallets[wallet],
  ];

  /** Returns all moves of an account, oldest first. */
  recordsOf = (account: Account): readonly LedgerRecord[] => this.bookOf(account).records;

  /** Makes all these moves in order, or none of them if one is refused. */
  move(...moves: readonly Move[]): LedgerRecord[] {
    const before = moves.map((move) => ({
      move,
      balance: this.balanceOf(move),
      records: this.recordsOf(move.account).length,
    }));
    try {
      return moves.map((move) => this.makeMove(move, findOtherWallet(move, moves)));
    } catch (error) {
      for (const { move, balance, records } of before) {
        this.set(move, balance);
        this.bookOf(move.account).records.length = records;
      }
      throw error;
    }
  }

  freeze(walletCoin: WalletCoin, amount: Decimal) {
    if (amount.gt(this.available(walletCoin))) throw refusals.insufficientBalance();
    this.shift(walletCoin, amount);
  }

  release(walletCoin: WalletCoin, amount: Decimal) {
    if (amount.gt(this.balanceOf(walletCoin).frozen))
      throw new Error(
        `Releasing frozen funds failed: less than ${amount} ${walletCoin.coin} is frozen`,
      );
    this.shift(walletCoin, amount.neg());
  }

  private shift(walletCoin: WalletCoin, amount: Decimal) {
    const { free, frozen } = this.balanceOf(walletCoin);
    this.set(walletCoin, { free: free.minus(amount), frozen: frozen.plus(amount) });
  }

  private makeMove(move: Move, otherWallet: WalletKind | null): LedgerRecord {
    const { amount, from = 'available', kind, isExcludedFromProfit = false, fee = ZERO } = move;
    const { free, frozen } = this.balanceOf(move);
    if (from === 'frozen') {
      if (amount.neg().gt(frozen))
        throw new Error(
          `Spending frozen funds failed: less than ${amount.neg()} ${move.coin} is frozen`,
        );
      this.set(move, { free, frozen: frozen.plus(amount) });
    } else {
      const spendable = from === 'free' ? free : this.available(move);
      if (amount.lt(0) && amount.neg().gt(spendable)) throw refusals.insufficientBalance();
      this.set(move, { free: free.plus(amount), frozen });
    }
    const { wallet, coin, time = this.dependencies.now(), reference = null } = move;
    const price = this.dependencies.priceAt(coin, time);
    this.lastId += 1;
    const record: LedgerRecord = {
      id: this.lastId,
      time,
      wallet,
      coin,
      amount,
      kind,
      isExcludedFromProfit,
      fee,
      balance: totalOf(this.balanceOf(move)),
      price,
      cost: move.cost ?? price,
      reference,
      otherWallet,
    };
    this.bookOf(move.account).records.push(record);
    return record;
  }

  private set({ account, wallet, coin }: WalletCoin, balance: Balance) {
    this.bookOf(account).wallets[wallet].set(coin, balance);
  }

  private bookOf(account: Account): Book {
    let book = this.books.get(account);
    if (!book) {
      const wallets = { spot: new Map(), futures: new Map(), copying: new Map(), earn: new Map() };
      book = { wallets, records: [] };
      this.books.set(account, book);
    }
    return book;
  }
}

/**
 * Returns the average price paid for one coin, in USDT. Only incoming coins count. Null if no price
 * is known.
 */
export function averageCost(records: readonly LedgerRecord[]): Decimal | null {
  let quantity = ZERO;
  let cost: Decimal | null = null;
  for (const { amount, cost: price } of records) {
    const newQuantity = quantity.plus(amount);
    if (amount.gt(0) && price) {
      const totalCost = quantity.times(cost ?? price).plus(amount.times(price));
      cost = divideDecimals(totalCost, newQuantity);
    }
    quantity = newQuantity;
  }
  return cost;
}
