import { restoreFloatingWindow } from '@/data/floatingWindow';
import { loadWithRetry } from '@/lib/loadWithRetry';
import { queueIntroduction } from '@/navigation';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { offerUpdate } from '@/views/appUpdate';
import { announceLeaderApproval } from './announceLeaderApproval';
import { showNotices } from './showNotices';
import { warnOfRestrictedArea } from './warnOfRestrictedArea';

/**
 * Prompts that may appear after a start, in this order. Each waits until no other overlay is open,
 * and throws if its request fails.
 */
const PROMPTS: readonly (() => Promise<void>)[] = [showNotices, warnOfRestrictedArea];

/** Retries a failed prompt in the background, so that it doesn't block the others. */
async function runWithRetry(prompt: () => Promise<void>, delaySeconds = 1) {
  try {
    await prompt();
  } catch {
    setTimeout(() => runWithRetry(prompt, delaySeconds * 2), delaySeconds * 1000);
  }
}

/** Resolves when introductions to features may follow: never if the user must update the app. */
export async function runStartupPrompts(): Promise<void> {
  // If its sheet couldn't be loaded, a prompt would still count as seen.
  await loadWithRetry(preloadOverlays);
  const mustUpdate = await offerUpdate('appStart');
  if (mustUpdate) return new Promise(() => {});
  announceLeaderApproval();
  for (const prompt of PROMPTS) await runWithRetry(prompt);
  void queueIntroduction(restoreFloatingWindow);
}
