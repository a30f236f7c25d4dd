import { optional, record, textOrEmpty, wholeNumber } from '@/lib/read';
import { get, responseIsSuccess } from '@/net/http';
import { readStoredJson, removeStored, writeStoredJson } from '@/platform/storage';

const STORED = 'ad_page_config';

const readAdvert = record({
  title: textOrEmpty,
  /** Where a tap leads when `jump` is 1: out of the app unless `outLink` is 0. */
  jumpLink: textOrEmpty,
  jump: wholeNumber,
  outLink: wholeNumber,
  /** Only 1 is shown. */
  status: wholeNumber,
  /** The address of the picture. */
  image: textOrEmpty,
});

export type LaunchAdvert = ReturnType<typeof readAdvert>;

/** What an earlier run has fetched for this one. */
export function storedAdvert(): LaunchAdvert | null {
  const advert = readStoredJson(STORED, optional(readAdvert), null);
  return advert?.status === 1 && advert.image ? advert : null;
}

/** For the next start; when the exchange can't be asked, the last one stays. */
export async function refreshAdvert(): Promise<void> {
  const result = await get('/operations/api/app_config/ad_page/info', { read: readAdvert });
  if (!responseIsSuccess(result)) return;
  if (result.data) writeStoredJson(STORED, result.data);
  else removeStored(STORED);
}
