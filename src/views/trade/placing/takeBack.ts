import type { Action, LookUp, Outcome } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { SLOWEST_GATEWAY_MS, serverNowMs } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { sendAndTell } from '@/views/sending';

/** A record is written a little after an order has ended. */
const [TRIES, PAUSE_MS] = [5, 1000];

/** What else has come of it, in words; undefined where all was taken back, or nobody knows. */
async function hearEnd({ find }: LookUp, time: DateRange): Promise<string | undefined> {
  const session = currentSession();
  for (let left = find ? TRIES : 0; left > 0 && isCurrent(session); left--) {
    const seen = await find?.(time).catch(() => null);
    if (seen) return typeof seen === 'object' && 'instead' in seen ? seen.instead : undefined;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
  return undefined;
}

/**
 * `sendAndTell` for taking orders back. "Done" is said at once; what was filled until then follows as soon as
 * the records tell, by the same look-up that finds a lost answer.
 */
export function takeBack(action: Action<unknown>): Promise<Outcome | null> {
  const now = serverNowMs();
  const time = { start: new Date(now), end: new Date(now + SLOWEST_GATEWAY_MS) };
  return sendAndTell(action, {
    async onPlaced({ instead }, { say }) {
      say(instead ?? l10nTranslate('trade_operationSuccessful'), 'success');
      if (!instead) say(await hearEnd(action.find, time), 'info');
    },
  });
}
