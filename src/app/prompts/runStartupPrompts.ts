import { restoreFloatingWindow } from '@/data/floatingWindow';
import { loadForSure } from '@/lib/loadForSure';
import { introduceInTurn } from '@/navigation';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { offerUpdate } from '@/views/appUpdate';
import { announceApprovals } from './announceApprovals';
import { showNotices } from './showNotices';
import { warnOfRestrictedArea } from './warnOfRestrictedArea';

/**
 * What may ask for the user's attention after a start, in this order. Each waits until nothing else
 * is in front, and fails when the exchange can't be asked.
 */
const PROMPTS: readonly (() => Promise<void>)[] = [showNotices, warnOfRestrictedArea];

/** Tries again by itself, so that one that fails keeps none of the others. */
async function run(prompt: () => Promise<void>, pause = 1) {
  try {
    await prompt();
  } catch {
    setTimeout(() => run(prompt, pause * 2), pause * 1000);
  }
}

/** Ends when introductions may follow: never where this version can no longer be used. */
export async function runStartupPrompts(): Promise<void> {
  // A prompt whose sheet can't be had would count as seen.
  await loadForSure(preloadOverlays);
  const mustUpdate = await offerUpdate('appStart');
  if (mustUpdate) return new Promise(() => {});
  announceApprovals();
  for (const prompt of PROMPTS) await run(prompt);
  void introduceInTurn(restoreFloatingWindow);
}
