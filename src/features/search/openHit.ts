/*
 * Sends each kind of search result to its own destination. Only a shortcut can yield false, from
 * `openEntry`; the other kinds return true without waiting for the navigation or for a notice to
 * load.
 */
import { fetchNotice } from '@/data/notices';
import { dispatchDeepLink, push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openEntry } from '@/views/quickEntries';
import { openSymbol } from './openSymbol';
import type { Hit } from './SearchResponse';

/**
 * Loads the notice first, because the details screen is given the whole notice rather than its ID.
 * Without one, a warning appears instead of the screen.
 */
async function openNotice(id: string) {
  const notice = await blockPageWhile(fetchNotice(id));
  if (notice) await push('/noticeDetailsScreen', { notice });
  else showToast(l10nTranslate('common_loadError'), 'warning');
}

/** Opens a search result. Returns false if it has no page to open. */
export function openHit(hit: Hit): boolean {
  if (hit.kind === 'FUNCTION') return openEntry(hit.entry);
  if (hit.kind === 'ACTIVITY') dispatchDeepLink(hit.activityUrl);
  else if (hit.kind === 'NOTICE') void openNotice(hit.noticeId);
  else if (hit.kind === 'EARN') void push('/earnSubscribeScreen', { productId: hit.productId });
  else openSymbol(hit);
  return true;
}
