import { queryOptions } from '@tanstack/react-query';
import { persistedQuery } from '@/data/persisted';
import { readRecommendedPairs } from '@/data/quickEntries';
import { anything, lenientList, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { storedSetting } from '@/platform/storage';
import type { LocaleTag } from '@/texts';

const FRESH_TIME_MS = 60_000;

/**
 * Spot pairs that the exchange recommends, in its order. Saved on the device from the last
 * response.
 */
export const recommendedPairs = storedSetting<readonly string[]>(
  'home_recommended_pairs',
  lenientList(text),
  [],
  { of: 'phone' },
);

/**
 * Content of the home page, as the exchange has sent it. Each caller reads only the part that it
 * needs.
 */
export const homeIndexQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['home', 'index', locale],
    ...persistedQuery(`home_index_${locale}`, anything, async () => {
      const index = dataOrThrow(
        await post('/spot/api/app/common/index_v6', {
          body: { type: '1', timeType: '1', coVersion: '1' },
          read: anything,
        }),
      );
      recommendedPairs.set(readRecommendedPairs(index));
      return index;
    }),
    staleTime: FRESH_TIME_MS,
  });
