import { pollUntilRecorded } from '@/data/live';
import type { Action, LookUp, Outcome } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { MAX_ARRIVAL_DELAY_MS, serverNowMs } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { sendAndShowOutcome } from '@/views/sending';

/**
 * Returns a message if some of the orders were filled before the cancellation. Returns undefined if
 * everything was cancelled, or if that can't be found out.
 */
async function findFilledText({ find }: LookUp, time: DateRange): Promise<string | undefined> {
  if (!find) return undefined;
  const session = currentSession();
  // Returns true to stop searching if the session has ended.
  const search = async () => !isCurrentSession(session) || find(time).catch(() => null);
  const result = await pollUntilRecorded(search, Boolean);
  return result !== null && typeof result === 'object' && 'deviationText' in result
    ? result.deviationText
    : undefined;
}

/**
 * `sendAndShowOutcome` for cancelling orders. Shows "successful" immediately, and what was filled
 * before the cancellation as soon as the records contain it. To find that out, it uses the look-up
 * for missing responses.
 */
export function sendCancellation(action: Action<unknown>): Promise<Outcome | null> {
  const now = serverNowMs();
  const time = { start: new Date(now), end: new Date(now + MAX_ARRIVAL_DELAY_MS) };
  return sendAndShowOutcome(action, {
    async onPlaced({ deviationText }, { showMessage }) {
      if (!deviationText) showMessage(l10nTranslate('trade_operationSuccessful'), 'success');
      showMessage(deviationText ?? (await findFilledText(action.lookUp, time)), 'info');
    },
  });
}
