import { type QuickEntry, readQuickEntries } from '@/data/quickEntries';

/** Both pictures and the link come under the names that shortcuts have. */
export type Campaign = QuickEntry;

/** In what the exchange has set up for the home page. */
export function readCampaigns(index: unknown): readonly Campaign[] {
  const { cmsAppAdvertList, bannerList, banners } = index as Record<string, unknown>;
  return readQuickEntries(cmsAppAdvertList ?? bannerList ?? banners);
}
