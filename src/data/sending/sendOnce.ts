import { withinTime } from '@/lib/withinTime';
import { responseIsSuccess } from '@/net/http';
import { watchAbsence } from '@/platform/appLifecycle';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import type { Action } from './Action';
import {
  type Attempt,
  beginAttempt,
  forgetAttempt,
  noteTap,
  unreadAttempts,
  watchOtherTabs,
} from './attempts';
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
 * The one road for whatever changes something at the exchange. Screens take it by `sendAndTell` of
 * views/sending, which also asks for proof where it is needed, and tells the user what came of it:
 *
 *   const outcome = await sendAndTell({
 *     key: 'purchase',
 *     path: '/spot/api/…',
 *     body: { coin, amount },
 *     read: anything,
 *     find: findPurchase({ coin, amount }), // says how `lookUp` finds it again
 *   });
 *   if (outcome?.kind === 'placed') clearForm();
 *
 * However often it is tapped, one request leaves: in its time or not at all, and never again. A lost
 * answer is looked up, also after the app was closed or the user has signed out. Until its user has read
 * what came of it, nothing else leaves under the same key.
 *
 * Null when there is nothing to tell: another tap counts, `mayLeave` said no, or the user has left the
 * account, and hears of it there.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const { key, awaits = [], pause = 0, isTap = true, mayLeave, tell = () => {} } = action;
  const { mayRepeat = false, endsSession = false, decides = false } = action;
  const elapsed = sinceTap();
  const session = currentSession();
  const end = (outcome: Outcome<T>) => {
    void tell(outcome);
    return outcome;
  };
  const lane = takeLane(key, isTap);
  if (lane === 'sameTap') return null;
  const inTheWay = lane === 'busy' ? [key] : awaits.filter(isUnderWay);
  if (lane === 'busy' || inTheWay.length > 0) {
    inTheWay.forEach(noteQuestion);
    if (lane !== 'busy') lane.end();
    return end({ kind: 'busy' });
  }
  const { kind, wanted } = action.find;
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
    if (!lane.isLatest() || !isCurrent(session)) return null;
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
        return isOnItsWay ? end({ kind: 'busy' }) : { kind: 'busy' };
      }
    }
    if (!isCurrent(session)) return null;
    const isOvertaken = watchOtherTabs(uid, key);
    // Before `mayLeave`, which hears who has turned away meanwhile.
    const alive = endsSession
      ? await withinTime(refreshSignedInUser(), ALIVE_MS).catch(() => null)
      : null;
    if (alive && !responseIsSuccess(alive)) {
      return end({ kind: 'refused', code: alive.code, message: alive.msg });
    }
    if (mayLeave) {
      if (!(await mayLeave())) return null;
      if (!mayRepeat && (await isOvertaken())) return end({ kind: 'busy' });
    }
    if (!isCurrent(session)) return null;
    if (!isInTime()) return end({ kind: 'dropped' });
    const leaving = await beginAttempt(fields);
    if (!isCurrent(session)) return null;
    if (!isInTime()) return end({ kind: 'dropped' });
    attempt = leaving;
    return await carryOut(action, attempt, session, { lane, letGo });
  } finally {
    absence?.end();
    lane.end();
    if (!attempt) {
      // Who has left the account hears there that nothing has left.
      if (isCurrent(session)) forgetAttempt(fields);
      else noteTap(fields);
      void letGo();
    }
  }
}

/** On a slow line it leaves before it is known whether the session still holds. */
const ALIVE_MS = 1000;
