import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { decimalText, integer, lenientList, optional, orElse, record, textForm } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { levelsQuery, type MembershipLevel } from './levels';
import { levelNumber } from './vipNumber';

const decimal = orElse(optional(decimalText), null);

const readProgress = record({
  /** The level above the user's; empty at the top. */
  levelId: orElse(textForm, ''),
  levelInfo: orElse(
    lenientList(
      record({
        /** 1 for spot, 2 for futures. */
        type: orElse(integer, 0),
        /** What the user has traded there in 30 days, in USDT. */
        satisfyFirstValue: decimal,
        /** What they had the day before, in USDT. */
        satisfySecondValue: decimal,
      }),
    ),
    [],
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
