import { untilWritten } from '@/data/live';
import type { Action, LookUp, Outcome } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { SLOWEST_GATEWAY_MS, serverNowMs } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { sendAndTell } from '@/views/sending';

/** What else has come of it, in words; undefined where all was taken back, or nobody knows. */
async function hearEnd({ find }: LookUp, time: DateRange): Promise<string | undefined> {
  if (!find) return undefined;
  const session = currentSession();
  const look = async () => !isCurrent(session) || find(time).catch(() => null);
  const seen = await untilWritten(look, Boolean);
  return seen !== null && typeof seen === 'object' && 'instead' in seen ? seen.instead : undefined;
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
      if (!instead) say(l10nTranslate('trade_operationSuccessful'), 'success');
      say(instead ?? (await hearEnd(action.find, time)), 'info');
    },
  });
}
