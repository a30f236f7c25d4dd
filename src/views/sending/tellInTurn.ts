import { loadForSure } from '@/lib/loadForSure';
import { mayInterrupt, showAtOnce, showInTurn } from '@/navigation';
import { currentSession } from '@/session';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';

/**
 * For a dialog that says what came of a request. Who still waits for that sees it at once, also on a page
 * over which nothing else may pop up, unless he types; who has gone on, in its turn. If somebody else has
 * signed in by then, he never sees it. `isNear`: what has sent it stays open for long, and he is there again.
 */
export async function tellInTurn(
  show: () => Promise<unknown>,
  { isHere = false, isNear }: { readonly isHere?: boolean; readonly isNear?: () => boolean } = {},
) {
  const { ended } = currentSession();
  // What can't be had for a bad line would count as read.
  await loadForSure(preloadOverlays);
  const showOwn = async () => ended?.aborted || show();
  if (isHere) await showAtOnce(showOwn);
  else if (isNear) await showAtOnce(showOwn, () => isNear() || mayInterrupt());
  else await showInTurn(showOwn);
}
