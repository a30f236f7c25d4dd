import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { defineAccountState } from '../state';

/**
 * Fees as fractions of the traded amount: `taker` for orders that are filled immediately, `maker`
 * for those that have waited in the order book.
 */
interface Fees {
  readonly taker: string;
  readonly maker: string;
}

export interface Level {
  readonly levelId: string;
  readonly levelName: string;
  /**
   * Conditions of the level, in USDT: the spot or futures volume of 30 days, or the assets at
   * midnight. One of the three is enough.
   */
  readonly spotVolume: number;
  readonly futuresVolume: number;
  readonly assets: number;
  readonly spot: Fees;
  readonly futures: Fees;
  /** Amount that the user may withdraw within 24 hours, in USDT. */
  readonly withdrawAmount: number;
}

type Row = readonly [
  thresholds: readonly [spot: number, futures: number, assets: number],
  spot: readonly [maker: string, taker: string],
  futures: readonly [maker: string, taker: string],
  withdrawAmount: number,
];

const ROWS: readonly Row[] = [
  [[0, 0, 0], ['0.0008', '0.001'], ['0.0002', '0.0005'], 10_000],
  [[100_000, 1_000_000, 150_000], ['0.00075', '0.00095'], ['0.00018', '0.00048'], 100_000],
  [[500_000, 5_000_000, 300_000], ['0.0007', '0.0009'], ['0.00016', '0.00045'], 500_000],
  [[1_000_000, 10_000_000, 600_000], ['0.0006', '0.0008'], ['0.00014', '0.00042'], 2_000_000],
  [[5_000_000, 50_000_000, 1_000_000], ['0.0005', '0.0007'], ['0.00012', '0.0004'], 3_000_000],
  [[10_000_000, 100_000_000, 2_000_000], ['0.0004', '0.0006'], ['0.0001', '0.00038'], 5_000_000],
  [[20_000_000, 250_000_000, 5_000_000], ['0.0003', '0.0005'], ['0.00008', '0.00035'], 8_000_000],
  [[50_000_000, 500_000_000, 8_000_000], ['0.0002', '0.0004'], ['0.00005', '0.00032'], 12_000_000],
  [[100_000_000, 1_000_000_000, 12_000_000], ['0', '0.0003'], ['0', '0.0003'], 20_000_000],
];

const fees = ([maker, taker]: readonly [string, string]): Fees => ({ maker, taker });

/** Membership levels, lowest first. */
export const LEVELS: readonly Level[] = ROWS.map(
  ([[spotVolume, futuresVolume, assets], spot, futures, withdrawAmount], number) => ({
    levelId: String(number + 1),
    levelName: `VIP ${number}`,
    spotVolume,
    futuresVolume,
    assets,
    spot: fees(spot),
    futures: fees(futures),
    withdrawAmount,
  }),
);

/**
 * Level of an account, as an index into `LEVELS`. The account can't lose it before
 * `guaranteedUntil`.
 */
export const membershipOf = defineAccountState('membership', () => ({
  level: 0,
  guaranteedUntil: 0,
}));

export const levelOf = (exchange: Exchange, account: Account): Level =>
  LEVELS[membershipOf(exchange, account).level] ?? (LEVELS[0] as Level);

export const nextLevelOf = (exchange: Exchange, account: Account): Level | null =>
  LEVELS[membershipOf(exchange, account).level + 1] ?? null;

export const hasHighestLevel = (exchange: Exchange, account: Account): boolean =>
  nextLevelOf(exchange, account) === null;
