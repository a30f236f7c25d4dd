import { untilStore } from '@/lib/untilStore';
import { sight } from './showToast';

/** Ends as soon as somebody can look at what the screen shows. */
export const untilInSight = (): Promise<void> => untilStore(sight, ({ isFree }) => isFree);

/** How long a few words, or a page, have to stand there until they count as seen. */
export const SEEN_MS = 700;

/** Ends when somebody has seen what the screen shows. */
export async function untilSeen(): Promise<void> {
  for (let wasAway = true; wasAway; ) {
    await untilInSight();
    wasAway = false;
    const stop = sight.subscribe(({ isFree }) => {
      wasAway ||= !isFree;
    });
    await new Promise((resolve) => setTimeout(resolve, SEEN_MS));
    stop();
  }
}
