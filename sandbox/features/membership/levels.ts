import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { accountState } from '../state';

/** The levels, the lowest first. `withdrawAmount` is what may leave in 24 hours, in USDT. */
export const LEVELS = [
  { levelId: '1', levelName: 'VIP 0', withdrawAmount: 10_000 },
  { levelId: '2', levelName: 'VIP 1', withdrawAmount: 100_000 },
  { levelId: '3', levelName: 'VIP 2', withdrawAmount: 500_000 },
  { levelId: '4', levelName: 'VIP 3', withdrawAmount: 2_000_000 },
] as const;

type Level = (typeof LEVELS)[number];

const standing = accountState('membership', () => ({ level: 0 }));

export const levelOf = (exchange: Exchange, account: Account): Level =>
  LEVELS[standing(exchange, account).level] ?? LEVELS[0];

export const nextLevelOf = (exchange: Exchange, account: Account): Level | null =>
  LEVELS[standing(exchange, account).level + 1] ?? null;

export const hasHighestLevel = (exchange: Exchange, account: Account): boolean =>
  nextLevelOf(exchange, account) === null;
