import { type QueryClient, queryOptions } from '@tanstack/react-query';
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
import { levelsQuery, type MembershipLevel } from './levels';
import { levelNumber } from './vipNumber';

/** Without data there is no next level. */
const readProgress = optionalRecord({
  /** The level above the user's; empty at the top. */
  levelId: textOrEmpty,
  levelInfo: lenientList(
    record({
      /** 1 for spot, 2 for futures. */
      type: orElse(integer, 0),
      /** What the user has traded there in 30 days, in USDT. */
      satisfyFirstValue: decimalOrNull,
      /** What they had the day before, in USDT. */
      satisfySecondValue: decimalOrNull,
    }),
  ),
});

export type LevelProgress = ReturnType<typeof readProgress>;

/** How far the user is on the way to the next level. */
export const levelProgressQuery = queryOptions({
  queryKey: ['feeLevel', 'progress'],
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await post('/spot/api/membership/next_level_user_satisfy', {
        body: {},
        read: readProgress,
        signal,
      }),
    ),
});

/** The level above the user's; null at the top. */
export async function fetchNextLevel(client: QueryClient): Promise<MembershipLevel | null> {
  const [{ levelId }, { levels }] = await Promise.all([
    client.fetchQuery(levelProgressQuery),
    client.fetchQuery(levelsQuery('spot')),
  ]);
  const next = levelNumber(levelId);
  return levels.find((level) => next > 0 && levelNumber(level.levelId) === next) ?? null;
}
