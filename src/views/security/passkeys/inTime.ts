import { DECIDING_MS, sinceTap } from '@/data/sending';
import { withinTime } from '@/lib/withinTime';
import { watchAbsence } from '@/platform/appLifecycle';

/**
 * What a finger agrees to is meant for that moment, as a tap is. Answers what `check` says of what was
 * signed; null where that took too long, or the phone was put away meanwhile.
 */
export async function inTime<Signed, Checked>(
  sign: () => Promise<Signed>,
  check: (signed: Signed) => Promise<Checked>,
): Promise<Checked | null> {
  // A page that slept hears of the finger late, perhaps after its clock: the beat before the last one
  // is the time since when the finger can have been there.
  let elapsed = sinceTap();
  let next = elapsed;
  const beat = setInterval(() => {
    elapsed = next;
    next = sinceTap();
  }, 1_000);
  const signed = await sign().finally(() => clearInterval(beat));

  // Only from now on: some phones cover the app while they ask for the finger.
  const absence = watchAbsence();
  try {
    const left = Math.max(0, DECIDING_MS - elapsed());
    const checked = await withinTime(check(signed), left).catch(() => null);
    return elapsed() < DECIDING_MS && !absence.wasAway() ? checked : null;
  } finally {
    absence.end();
  }
}
