import { DAY } from '@/lib/dates';
import { type Term, termOf } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { LedgerRecord } from '../../ledger/Ledger';
import { sumOf } from '../../ledger/sumOf';
import { defineAccountState, defineExchangeState } from '../state';
import { type EarnProduct, flexibleProduct, isFlexible, productsOf } from './products';

/** The amount in a position isn't stored here: it is the sum of its ledger records. */
export interface EarnPosition {
  readonly id: string;
  readonly product: EarnProduct;
  readonly openedAt: number;
  /** Current term of a fixed position. Null after its end, and for flexible positions. */
  term: Term | null;
  /**
   * Whether the first term is still running. Some fixed products can't be redeemed before its end.
   */
  isFirstTerm: boolean;
  /** Whether the next term begins automatically. */
  reinvests: boolean;
  /** Flexible positions only: midnight (UTC) up to which interest has been paid. */
  paidUntil: number;
}

const storedPositionsOf = defineAccountState('earn positions', () => [] as EarnPosition[]);
const lastId = defineExchangeState('last earn position', () => ({ id: 10_000 }));

export function openPosition(
  exchange: Exchange,
  account: Account,
  { product, time, reinvests = false }: { product: EarnProduct; time: number; reinvests?: boolean },
): EarnPosition {
  const last = lastId(exchange);
  last.id += 1;
  const position: EarnPosition = {
    id: String(last.id),
    product,
    openedAt: time,
    term: isFlexible(product) ? null : termOf(time, product.lockPeriod),
    isFirstTerm: true,
    reinvests,
    paidUntil: Math.floor(time / DAY) * DAY,
  };
  storedPositionsOf(exchange, account).push(position);
  return position;
}

/**
 * Returns the user's only flexible position in a coin, or null if they never had one. If coins were
 * transferred into the earn account, their position is created here.
 */
export function flexiblePosition(exchange: Exchange, account: Account, coin: string) {
  const matchesCoin = ({ product }: EarnPosition) => isFlexible(product) && product.coin === coin;
  const existing = storedPositionsOf(exchange, account).find(matchesCoin);
  if (existing) return existing;
  const product = flexibleProduct(exchange, coin);
  const isTransferIn = (record: LedgerRecord) =>
    record.wallet === 'earn' && record.coin === coin && record.reference === null;
  const firstTransfer = product && exchange.ledger.recordsOf(account).find(isTransferIn);
  return firstTransfer
    ? openPosition(exchange, account, { product, time: firstTransfer.time })
    : null;
}

/** Oldest first, including empty positions. */
export function positionsOf(exchange: Exchange, account: Account): readonly EarnPosition[] {
  for (const { coin } of productsOf(exchange).filter(isFlexible))
    flexiblePosition(exchange, account, coin);
  return storedPositionsOf(exchange, account);
}

/**
 * Returns whether a ledger record belongs to the position. Transfers into the earn account have no
 * `reference`, and belong to the flexible position of their coin.
 */
export const isRecordOf =
  ({ id, product }: EarnPosition) =>
  ({ wallet, coin, reference }: LedgerRecord): boolean =>
    wallet === 'earn' &&
    coin === product.coin &&
    (reference === id || (reference === null && isFlexible(product)));

export const recordsIn = (exchange: Exchange, account: Account, position: EarnPosition) =>
  exchange.ledger.recordsOf(account).filter(isRecordOf(position));

export const amountInPosition = (exchange: Exchange, account: Account, position: EarnPosition) =>
  sumOf(recordsIn(exchange, account, position), ({ amount }) => amount);

/** Returns how much the user holds in a product, over all positions. */
export const amountInProduct = (exchange: Exchange, account: Account, product: EarnProduct) =>
  sumOf(
    positionsOf(exchange, account).filter((position) => position.product === product),
    (position) => amountInPosition(exchange, account, position),
  );

/** Returns the amount in fixed positions. It can't be transferred out, only redeemed. */
export const lockedAmount = (exchange: Exchange, account: Account, coin: string) =>
  sumOf(
    storedPositionsOf(exchange, account).filter(
      ({ product }) => !isFlexible(product) && product.coin === coin,
    ),
    (position) => amountInPosition(exchange, account, position),
  );
