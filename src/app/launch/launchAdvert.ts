import { integer, optional, record, text } from '@/lib/read';
import { get, responseIsSuccess } from '@/net/http';
import { readStoredJson, removeStored, writeStoredJson } from '@/platform/storage';

const STORED = 'ad_page_config';

const number = optional(integer, 0);
const words = optional(text, '');

const readAdvert = record({
  id: number,
  title: words,
  /** Where a tap leads when `jump` is 1: out of the app unless `outLink` is 0. */
  jumpLink: words,
  jump: number,
  outLink: number,
  /** Only 1 is shown. */
  status: number,
  del: number,
  ctime: number,
  mtime: number,
  /** The address of the picture. */
  image: words,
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
