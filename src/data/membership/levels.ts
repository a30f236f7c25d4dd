import { queryOptions } from '@tanstack/react-query';
import { uaTime } from '@/data/security';
import {
  decimalOrNull,
  integer,
  lenientList,
  optionalRecord,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { levelNumber } from './vipNumber';

export type LevelMarket = 'spot' | 'futures';

const readLevel = record({
  levelId: textOrEmpty,
  levelName: textOrEmpty,
  /** What has to be traded in 30 days, in USDT. */
  firstValue: decimalOrNull,
  /** Or held the day before, in USDT. */
  secondValue: decimalOrNull,
  /** Parts of what is traded. */
  maker: decimalOrNull,
  taker: decimalOrNull,
  /** What may leave in 24 hours, in USDT. */
  withdrawAmount: decimalOrNull,
});

/** A membership level, as the exchange names its parts. */
export type MembershipLevel = ReturnType<typeof readLevel>;

const readTable = optionalRecord({
  condition: orElse(record({ saveDays: orElse(integer, 0) }), { saveDays: 0 }),
  list: lenientList(readLevel),
});

/** The lowest first, each once, with its number as the id; what has none is left out. */
export function inOrder(levels: readonly MembershipLevel[]): readonly MembershipLevel[] {
  const byNumber = new Map<number, MembershipLevel>();
  for (const level of levels) {
    const number = levelNumber(level.levelId);
    if (number > 0 && !byNumber.has(number)) {
      byNumber.set(number, { ...level, levelId: String(number) });
    }
  }
  return [...byNumber].sort(([one], [other]) => one - other).map(([, level]) => level);
}

const TYPES: Readonly<Record<LevelMarket, string>> = { spot: '1', futures: '2' };

/** All levels with what they cost and take in one market. */
export const levelsQuery = (market: LevelMarket) =>
  queryOptions({
    queryKey: ['feeLevel', 'levels', market],
    queryFn: async ({ signal }) => {
      const { condition, list } = dataOrThrow(
        await post('/spot/api/membership/get_level_fee_config_list', {
          body: { type: TYPES[market], uaTime: uaTime() },
          read: readTable,
          signal,
        }),
      );
      return { levels: inOrder(list), safeDays: Math.max(condition.saveDays, 1) };
    },
  });
