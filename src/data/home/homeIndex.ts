import { queryOptions } from '@tanstack/react-query';
import { readRecommendedPairs } from '@/data/quickEntries';
import { rememberedQuery } from '@/data/remembered';
import { anything, lenientList, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { storedChoice } from '@/platform/storage';
import type { LocaleTag } from '@/texts';

const FRESH_TIME_MS = 60_000;

/** The spot pairs that the exchange recommends, in its order, as it named them last. */
export const recommendedPairs = storedChoice<readonly string[]>(
  'home_recommended_pairs',
  lenientList(text),
  [],
  { of: 'phone' },
);

/** What the exchange has set up for the home page, as it was sent: who asks picks their part. */
export const homeIndexQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['home', 'index', locale],
    ...rememberedQuery(`home_index_${locale}`, anything, async () => {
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
