import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { type Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../accounts';
import { refusals } from '../http/refusals';
import type { MoveKind } from './MoveKind';
import { ZERO } from './sumOf';

export type WalletKind = AccountKind;
export const WALLETS: readonly WalletKind[] = ACCOUNT_KINDS;

/** A coin in one of an account's wallets. */
export interface Place {
  readonly account: Account;
  readonly wallet: WalletKind;
  readonly coin: string;
}

export interface Move extends Place {
  /** What comes in, or with a minus sign what leaves: a fee is in it already. */
  readonly amount: Decimal;
  readonly kind: MoveKind;
  /** Paid in or out by the user, neither earned nor lost: profit is what changes without it. */
  readonly isPayment?: boolean;
  /** The part of it that the exchange has kept. */
  readonly fee?: Decimal;
  /**
   * Where it leaves from: what the user can dispose of, what was frozen for it, or, for losses and
   * fees, all that isn't frozen, also the margin of positions.
   */
  readonly from?: 'available' | 'frozen' | 'free';
  /** What one coin of it has cost in USDT, where that isn't the market's price. */
  readonly cost?: Decimal | null;
  /** Now, unless it is told otherwise. */
  readonly time?: number;
  /** What it belongs to: the id of an order, a withdrawal, a red packet. */
  readonly reference?: string;
}

/** A move that has been made. */
export interface LedgerRecord {
  readonly id: number;
  readonly time: number;
  readonly wallet: WalletKind;
  readonly coin: string;
  readonly amount: Decimal;
  readonly kind: MoveKind;
  readonly isPayment: boolean;
  readonly fee: Decimal;
  /** All of the coin in that wallet afterwards. */
  readonly balance: Decimal;
  /** In USDT for one coin at that moment; null when it had no price. */
  readonly price: Decimal | null;
  /** What one coin of it has cost in USDT; users may correct that of their deposits. */
  cost: Decimal | null;
  readonly reference: string | null;
  /** The user's own wallet at the other end; null for what came from elsewhere or has left. */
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

/** What the ledger asks of the exchange around it. */
export interface LedgerWorld {
  now(): number;
  /** In USDT; null for a coin without a price. */
  priceAt(coin: string, time: number): Decimal | null;
  reserved(place: Place): Decimal;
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

/** What everybody has. Nothing else changes a balance, and nothing can leave less than nothing. */
export class Ledger {
  private readonly books = new WeakMap<Account, Book>();
  private lastId = 0;

  constructor(private readonly world: LedgerWorld) {}

  of = ({ account, wallet, coin }: Place): Holding =>
    this.bookOf(account).wallets[wallet].get(coin) ?? NOTHING;

  /** What the user can dispose of. */
  available(place: Place): Decimal {
    const rest = this.of(place).free.minus(this.world.reserved(place));
    return rest.gt(0) ? rest : ZERO;
  }

  /** The coins that have ever been in a wallet. */
  coinsIn = (account: Account, wallet: WalletKind): [coin: string, held: Holding][] => [
    ...this.bookOf(account).wallets[wallet],
  ];

  /** All moves of an account, the oldest first. */
  recordsOf = (account: Account): readonly LedgerRecord[] => this.bookOf(account).records;

  /** Makes all of these moves, one after the other, or refuses and makes none. */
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

  freeze(place: Place, amount: Decimal) {
    if (amount.gt(this.available(place))) throw refusals.insufficientBalance();
    this.shift(place, amount);
  }

  release(place: Place, amount: Decimal) {
    if (amount.gt(this.of(place).frozen))
      throw new Error(`less than ${amount} ${place.coin} frozen`);
    this.shift(place, amount.neg());
  }

  private shift(place: Place, amount: Decimal) {
    const { free, frozen } = this.of(place);
    this.set(place, { free: free.minus(amount), frozen: frozen.plus(amount) });
  }

  private makeMove(move: Move, otherWallet: WalletKind | null): LedgerRecord {
    const { amount, from = 'available', kind, isPayment = false, fee = ZERO } = move;
    const { free, frozen } = this.of(move);
    if (from === 'frozen') {
      if (amount.neg().gt(frozen)) throw new Error(`less than ${amount.neg()} ${move.coin} frozen`);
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

  private set({ account, wallet, coin }: Place, held: Holding) {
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
 * What one coin has cost on average, in USDT: what comes in counts at its price, what leaves changes
 * nothing. Null when that isn't known.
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
