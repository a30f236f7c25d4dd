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
  readonly isPayment?: boolean;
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
  readonly isPayment: boolean;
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

export interface Holding {
  readonly free: Decimal;
  /** Set aside, for example for open orders. */
  readonly frozen: Decimal;
}

interface Book {
  readonly wallets: Readonly<Record<WalletKind, Map<string, Holding>>>;
  readonly records: LedgerRecord[];
}

/** Functions of the exchange that the ledger needs. */
export interface LedgerWorld {
  now(): number;
  /** Price in USDT, or null for a coin without a price. */
  priceAt(coin: string, time: number): Decimal | null;
  reserved(place: WalletCoin): Decimal;
}

const NOTHING: Holding = { free: ZERO, frozen: ZERO };

export const totalOf = ({ free, frozen }: Holding) => free.plus(frozen);

function otherWallet({ account, wallet, coin, amount }: Move, moves: readonly Move[]) {
  const other = moves.find(
    (one) =>
      one.account === account &&
      one.wallet !== wallet &&
      one.coin === coin &&
      one.amount.eq(amount.neg()),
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

  constructor(private readonly world: LedgerWorld) {}

  of = ({ account, wallet, coin }: WalletCoin): Holding =>
    this.bookOf(account).wallets[wallet].get(coin) ?? NOTHING;

  /** Returns the amount that the user can spend: neither frozen nor `reserved`. */
  available(place: WalletCoin): Decimal {
    const rest = this.of(place).free.minus(this.world.reserved(place));
    return rest.gt(0) ? rest : ZERO;
  }

  /** Returns all coins that were ever in the wallet, even if their balance is now 0. */
  coinsIn = (account: Account, wallet: WalletKind): [coin: string, held: Holding][] => [
    ...this.bookOf(account).wallets[wallet],
  ];

  /** Returns all moves of an account, oldest first. */
  recordsOf = (account: Account): readonly LedgerRecord[] => this.bookOf(account).records;

  /** Makes all these moves in order, or none of them if one is refused. */
  move(...moves: readonly Move[]): LedgerRecord[] {
    const before = moves.map((move) => ({
      move,
      held: this.of(move),
      records: this.recordsOf(move.account).length,
    }));
    try {
      return moves.map((move) => this.makeMove(move, otherWallet(move, moves)));
    } catch (error) {
      for (const { move, held, records } of before) {
        this.set(move, held);
        this.bookOf(move.account).records.length = records;
      }
      throw error;
    }
  }

  freeze(place: WalletCoin, amount: Decimal) {
    if (amount.gt(this.available(place))) throw refusals.insufficientBalance();
    this.shift(place, amount);
  }

  release(place: WalletCoin, amount: Decimal) {
    if (amount.gt(this.of(place).frozen))
      throw new Error(`Releasing frozen funds failed: less than ${amount} ${place.coin} is frozen`);
    this.shift(place, amount.neg());
  }

  private shift(place: WalletCoin, amount: Decimal) {
    const { free, frozen } = this.of(place);
    this.set(place, { free: free.minus(amount), frozen: frozen.plus(amount) });
  }

  private makeMove(move: Move, otherWallet: WalletKind | null): LedgerRecord {
    const { amount, from = 'available', kind, isPayment = false, fee = ZERO } = move;
    const { free, frozen } = this.of(move);
    if (from === 'frozen') {
      if (amount.neg().gt(frozen))
        throw new Error(
          `Spending frozen funds failed: less than ${amount.neg()} ${move.coin} is frozen`,
        );
      this.set(move, { free, frozen: frozen.plus(amount) });
    } else {
      const most = from === 'free' ? free : this.available(move);
      if (amount.lt(0) && amount.neg().gt(most)) throw refusals.insufficientBalance();
      this.set(move, { free: free.plus(amount), frozen });
    }
    const { wallet, coin, time = this.world.now(), reference = null } = move;
    const price = this.world.priceAt(coin, time);
    this.lastId += 1;
    const record: LedgerRecord = {
      id: this.lastId,
      time,
      wallet,
      coin,
      amount,
      kind,
      isPayment,
      fee,
      balance: totalOf(this.of(move)),
      price,
      cost: move.cost ?? price,
      reference,
      otherWallet,
    };
    this.bookOf(move.account).records.push(record);
    return record;
  }

  private set({ account, wallet, coin }: WalletCoin, held: Holding) {
    this.bookOf(account).wallets[wallet].set(coin, held);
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
  let held = ZERO;
  let cost: Decimal | null = null;
  for (const { amount, cost: paid } of records) {
    const total = held.plus(amount);
    if (amount.gt(0) && paid) {
      const spent = held.times(cost ?? paid).plus(amount.times(paid));
      cost = divideDecimals(spent, total);
    }
    held = total;
  }
  return cost;
}
