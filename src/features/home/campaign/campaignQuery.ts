import { queryOptions } from '@tanstack/react-query';
import { type QuickEntry, readQuickEntries } from '@/data/quickEntries';
import { rememberedQuery } from '@/data/remembered';
import { anything } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import type { LocaleTag } from '@/texts';

/** Both pictures and the link come under the names that shortcuts have. */
export type Campaign = QuickEntry;

const FRESH_TIME_MS = 60_000;

const readCampaigns = (index: unknown): readonly Campaign[] => {
  const { cmsAppAdvertList, bannerList, banners } = index as Record<string, unknown>;
  return readQuickEntries(cmsAppAdvertList ?? bannerList ?? banners);
};

export const campaignQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['home', 'campaign', locale],
    ...rememberedQuery(`home_index_${locale}`, anything, async () =>
      dataOrThrow(
        await post('/spot/api/app/common/index_v6', {
          body: { type: '1', timeType: '1', coVersion: '1' },
          read: anything,
        }),
      ),
    ),
    select: readCampaigns,
    staleTime: FRESH_TIME_MS,
  });
