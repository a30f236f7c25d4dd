import { DAY } from '@/lib/dates';
import { type Term, termOf } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { LedgerRecord } from '../../ledger/Ledger';
import { sumOf } from '../../ledger/sumOf';
import { accountState, exchangeState } from '../state';
import { flexibleProduct, isFlexible, type Product, productsOf } from './products';

/** What lies in one is the sum of its records in the ledger. */
export interface Position {
  readonly id: string;
  readonly product: Product;
  readonly openedAt: number;
  /** Of a fixed one; null when it is over. */
  term: Term | null;
  /** Only the first term may have to be waited for. */
  isFirstTerm: boolean;
  /** The next term begins by itself. */
  reinvests: boolean;
  /** All days before have been paid, in a flexible one. */
  paidUntil: number;
}

const opened = accountState('earn positions', () => [] as Position[]);
const lastId = exchangeState('last earn position', () => ({ id: 10_000 }));

export function openPosition(
  exchange: Exchange,
  account: Account,
  { product, time, reinvests = false }: { product: Product; time: number; reinvests?: boolean },
): Position {
  const last = lastId(exchange);
  last.id += 1;
  const position: Position = {
    id: String(last.id),
    product,
    openedAt: time,
    term: isFlexible(product) ? null : termOf(time, product.lockPeriod),
    isFirstTerm: true,
    reinvests,
    paidUntil: Math.floor(time / DAY) * DAY,
  };
  opened(exchange, account).push(position);
  return position;
}

/** The one that all of a coin lies in, wherever it came from; null until there has been something. */
export function flexiblePosition(exchange: Exchange, account: Account, coin: string) {
  const isIt = ({ product }: Position) => isFlexible(product) && product.coin === coin;
  const known = opened(exchange, account).find(isIt);
  if (known) return known;
  const product = flexibleProduct(exchange, coin);
  const isFirst = (record: LedgerRecord) =>
    record.wallet === 'earn' && record.coin === coin && record.reference === null;
  const first = product && exchange.ledger.recordsOf(account).find(isFirst);
  return first ? openPosition(exchange, account, { product, time: first.time }) : null;
}

/** In the order in which they were opened, also those that are empty by now. */
export function positionsOf(exchange: Exchange, account: Account): readonly Position[] {
  for (const { coin } of productsOf(exchange).filter(isFlexible))
    flexiblePosition(exchange, account, coin);
  return opened(exchange, account);
}

/** What came into the earn account without naming a position lies in the flexible one of its coin. */
export const isOf =
  ({ id, product }: Position) =>
  ({ wallet, coin, reference }: LedgerRecord): boolean =>
    wallet === 'earn' &&
    coin === product.coin &&
    (reference === id || (reference === null && isFlexible(product)));

export const recordsIn = (exchange: Exchange, account: Account, position: Position) =>
  exchange.ledger.recordsOf(account).filter(isOf(position));

export const amountIn = (exchange: Exchange, account: Account, position: Position) =>
  sumOf(recordsIn(exchange, account, position), ({ amount }) => amount);

/** All that a user has in a product. */
export const amountOf = (exchange: Exchange, account: Account, product: Product) =>
  sumOf(
    positionsOf(exchange, account).filter((position) => position.product === product),
    (position) => amountIn(exchange, account, position),
  );

/** What can't be transferred: a fixed position is left in its own way. */
export const lockedAmount = (exchange: Exchange, account: Account, coin: string) =>
  sumOf(
    opened(exchange, account).filter(
      ({ product }) => !isFlexible(product) && product.coin === coin,
    ),
    (position) => amountIn(exchange, account, position),
  );
