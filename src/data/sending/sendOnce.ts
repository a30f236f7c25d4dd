import { withinTime } from '@/lib/withinTime';
import { responseIsSuccess } from '@/net/http';
import { watchAbsence } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import type { Action } from './Action';
import type { Attempt } from './attempts';
import { beginAttempt, forgetAttempt, noteTap, unreadAttempts, watchOtherTabs } from './attempts';
import { carryOut } from './carryOut';
import { isUnderWay, takeLane } from './lanes';
import type { Outcome } from './outcome';
import { keepAlive } from './ownership';
import { closeWhatIsRead, noteQuestion } from './reading';
import { tellWhoAsks } from './resume';
import { DECIDING_MS, sinceTap, TAP_COUNTS_MS } from './sinceTap';

let lastIdentity = 0;

/** Browsers repeat requests by themselves: by this the exchange tells a repeat from a new action. */
function newIdentity(): string {
  lastIdentity = Math.max(Date.now(), lastIdentity + 1);
  return String(lastIdentity);
}

/**
 * The one road for whatever changes something at the exchange. Screens take it by `sendAndTell`: the readme of
 * views/sending says what happens on it, and when.
 *
 * Null when there is nothing to tell: another tap counts, `mayLeave` said no, or the user has signed out,
 * and hears of it when he is back.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const { key, awaits = [], pause = 0, isTap = true, mayLeave, tell = () => {} } = action;
  const { mayRepeat = false, endsSession = false, decides = false } = action;
  const elapsed = sinceTap();
  const session = currentSession();
  const { kind, wanted } = action.find;
  // Neither `key` nor `wanted`: they name people and addresses.
  const stop = (reason: string) => {
    log.debug(`not sent: ${kind}, ${reason}`);
    return null;
  };
  const end = (outcome: Outcome<T>) => {
    stop(outcome.kind);
    void tell(outcome);
    return outcome;
  };
  const lane = takeLane(key, isTap);
  if (lane === 'sameTap') return stop('the second half of a double tap');
  const inTheWay = lane === 'busy' ? [key] : awaits.filter(isUnderWay);
  if (lane === 'busy' || inTheWay.length > 0) {
    inTheWay.forEach(noteQuestion);
    if (lane !== 'busy') lane.end();
    return end({ kind: 'busy' });
  }
  const { uid } = session;
  const keys = [key, ...awaits];
  for (const one of keys) closeWhatIsRead(uid, one);
  const fields = { id: newIdentity(), uid, key, kind, wanted, mayRepeat, endsSession };
  const letGo = keepAlive(fields.id);
  const absence = decides ? watchAbsence() : null;
  const isWithin = (patience: number) => elapsed() - pause < patience && !absence?.wasAway();
  const isInTime = () => isWithin(decides ? DECIDING_MS : TAP_COUNTS_MS);
  let attempt: Attempt | null = null;
  try {
    if (pause > 0 || mayLeave) noteTap(fields);
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!lane.isLatest()) return stop('a later tap counts');
    if (!isCurrent(session)) return stop('signed out during the pause');
    lane.enter('sending');
    // Nothing has been asked yet that would be worth waiting for.
    if (!isWithin(TAP_COUNTS_MS)) return end({ kind: 'dropped' });
    if (!mayRepeat) {
      const unread = await unreadAttempts(uid, keys);
      if (unread.length > 0) {
        // What looks for them takes over the lane.
        lane.end();
        for (const one of unread) void tellWhoAsks(one, session.ended);
        const isOnItsWay = unread.some(({ outcome }) => outcome === null);
        if (isOnItsWay) return end({ kind: 'busy' });
        stop('its user reads first what came of the last one');
        return { kind: 'busy' };
      }
    }
    if (!isCurrent(session)) return stop('signed out before the last look');
    const isOvertaken = watchOtherTabs(uid, key);
    // Before `mayLeave`, which hears who has gone meanwhile.
    const alive = endsSession
      ? await withinTime(refreshSignedInUser(), ALIVE_MS).catch(() => null)
      : null;
    if (alive && !responseIsSuccess(alive)) {
      return end({ kind: 'refused', code: alive.code, message: alive.msg });
    }
    if (mayLeave) {
      if (!(await mayLeave())) return stop('`mayLeave` said no');
      if (!mayRepeat && (await isOvertaken())) return end({ kind: 'busy' });
    }
    if (!isCurrent(session)) return stop('signed out during the last look');
    if (!isInTime()) return end({ kind: 'dropped' });
    const leaving = await beginAttempt(fields);
    if (!isCurrent(session)) return stop('signed out while it was written down');
    if (!isInTime()) return end({ kind: 'dropped' });
    attempt = leaving;
    return await carryOut(action, attempt, session, { lane, letGo });
  } finally {
    absence?.end();
    lane.end();
    if (!attempt) {
      // Who has signed out hears when he is back that nothing has left.
      if (isCurrent(session)) forgetAttempt(fields);
      else noteTap(fields);
      void letGo();
    }
  }
}

/** On a slow line it leaves before it is known whether the session still holds. */
const ALIVE_MS = 1000;
