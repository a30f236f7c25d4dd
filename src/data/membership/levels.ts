import { queryOptions } from '@tanstack/react-query';
import { deviceTime } from '@/data/security';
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
  /** Required trading volume of 30 days, in USDT. */
  firstValue: decimalOrNull,
  /** Or required assets on the previous day, in USDT. */
  secondValue: decimalOrNull,
  /** Fee rates, as fractions of the traded amount. */
  maker: decimalOrNull,
  taker: decimalOrNull,
  /** Withdrawal limit for 24 hours, in USDT. */
  withdrawAmount: decimalOrNull,
});

/** Membership level, with the exchange's field names. */
export type MembershipLevel = ReturnType<typeof readLevel>;

const readTable = optionalRecord({
  condition: orElse(record({ saveDays: orElse(integer, 0) }), { saveDays: 0 }),
  list: lenientList(readLevel),
});

/**
 * Sorts the levels, lowest first, and sets each `levelId` to a plain number. Removes duplicates and
 * levels without a number.
 */
export function sortMembershipLevels(
  levels: readonly MembershipLevel[],
): readonly MembershipLevel[] {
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

/** All levels, with their requirements and fees on one market. */
export const levelsQuery = (market: LevelMarket) =>
  queryOptions({
    queryKey: ['feeLevel', 'levels', market],
    queryFn: async ({ signal }) => {
      const { condition, list } = dataOrThrow(
        await post('/spot/api/membership/get_level_fee_config_list', {
          body: { type: TYPES[market], uaTime: deviceTime() },
          read: readTable,
          signal,
        }),
      );
      // `guaranteedDays`: number of days for which a level that a user has reached can't drop.
      return {
        levels: sortMembershipLevels(list),
        guaranteedDays: Math.max(condition.saveDays, 1),
      };
    },
  });
