import { waitForStore } from '@/lib/waitForStore';
import { appVisibility } from './showToast';

/** Resolves as soon as the user can see the app. */
export const untilAppVisible = (): Promise<void> =>
  waitForStore(appVisibility, ({ isVisible }) => isVisible);

/** Time after which a short text, or a page, counts as seen. */
export const SEEN_MS = 700;

/** Resolves when the user has seen the current screen, for `SEEN_MS` without interruption. */
export async function untilScreenSeen(): Promise<void> {
  for (let wasAway = true; wasAway; ) {
    await untilAppVisible();
    wasAway = false;
    const stop = appVisibility.subscribe(({ isVisible }) => {
      wasAway ||= !isVisible;
    });
    await new Promise((resolve) => setTimeout(resolve, SEEN_MS));
    stop();
  }
}
