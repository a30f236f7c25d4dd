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

/** The exchange sends no data if there is no next level. */
const readProgress = optionalRecord({
  /** Next level. Empty if the user has the highest one. */
  levelId: textOrEmpty,
  levelInfo: lenientList(
    record({
      /** 1 for spot, 2 for futures. */
      type: orElse(integer, 0),
      /** The user's trading volume of 30 days on this market, in USDT. */
      satisfyFirstValue: decimalOrNull,
      /** The user's assets on the previous day, in USDT. */
      satisfySecondValue: decimalOrNull,
    }),
  ),
});

export type LevelProgress = ReturnType<typeof readProgress>;

/** The user's progress to the next level. */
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

/** Returns the next level. Null if the user has the highest one. */
export async function fetchNextLevel(client: QueryClient): Promise<MembershipLevel | null> {
  const [{ levelId }, { levels }] = await Promise.all([
    client.fetchQuery(levelProgressQuery),
    client.fetchQuery(levelsQuery('spot')),
  ]);
  const next = levelNumber(levelId);
  return levels.find((level) => next > 0 && levelNumber(level.levelId) === next) ?? null;
}
