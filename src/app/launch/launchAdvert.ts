import { optional, record, textOrEmpty, wholeNumber } from '@/lib/read';
import { get, responseIsSuccess } from '@/net/http';
import { readStoredJson, removeStored, writeStoredJson } from '@/platform/storage';

const STORAGE_KEY = 'ad_page_config';

const readAdvert = record({
  title: textOrEmpty,
  /** Link that a tap opens if `jump` is 1: outside the app, unless `outLink` is 0. */
  jumpLink: textOrEmpty,
  jump: wholeNumber,
  outLink: wholeNumber,
  /** The advertisement is only shown if this is 1. */
  status: wholeNumber,
  /** URL of the picture. */
  image: textOrEmpty,
});

export type LaunchAdvert = ReturnType<typeof readAdvert>;

/** Returns the advertisement that was stored during an earlier start, if it may be shown. */
export function storedAdvert(): LaunchAdvert | null {
  const advert = readStoredJson(STORAGE_KEY, optional(readAdvert), null);
  return advert?.status === 1 && advert.image ? advert : null;
}

/** Fetches the advertisement for the next start. If the request fails, the stored one stays. */
export async function refreshAdvert(): Promise<void> {
  const result = await get('/operations/api/app_config/ad_page/info', { read: readAdvert });
  if (!responseIsSuccess(result)) return;
  if (result.data) writeStoredJson(STORAGE_KEY, result.data);
  else removeStored(STORAGE_KEY);
}
