import { errorText, log } from '@/platform/log';
import { fitsVerifier, makeVerifier } from '@/platform/secretVerifier';
import { currentSession, isCurrent } from '@/session';
import { appLockSettings } from './appLockSettings';
import { keepAtOnce } from './keepAtOnce';

/** The points of a pattern, 0 to 8 from the top left, in the order in which they were joined. */
export type Pattern = readonly number[];

/** A phone takes a moment for it: long for who tries them all, short for who knows the pattern. */
const ROUNDS = 200_000;

/** Before there were verifiers the pattern itself was kept. */
const isPlain = (kept: string) => /^[0-8]+$/.test(kept);

async function keepPattern(pattern: string): Promise<boolean> {
  const session = currentSession();
  const verifier = await makeVerifier(pattern, ROUNDS);
  return isCurrent(session) && appLockSettings.gesturePwd.set(verifier);
}

/** Answers whether the app can be locked with it now: without the pattern nobody could open it. */
export async function setPattern(pattern: Pattern): Promise<boolean> {
  try {
    if (!(await keepPattern(pattern.join('')))) return false;
    const isOn = appLockSettings.isGesturePwdOpen.set(true);
    await keepAtOnce();
    return isOn;
  } catch (error) {
    log.error(`pattern not stored: ${errorText(error)}`);
    return false;
  }
}

export function removePattern() {
  appLockSettings.isGesturePwdOpen.set(false);
  appLockSettings.gesturePwd.set('');
  void keepAtOnce();
}

export async function fitsPattern(pattern: Pattern): Promise<boolean> {
  const kept = appLockSettings.gesturePwd.get();
  const drawn = pattern.join('');
  if (isPlain(kept)) {
    if (drawn === kept)
      void keepPattern(drawn)
        .then(keepAtOnce)
        .catch(() => {});
    return drawn === kept;
  }
  try {
    return await fitsVerifier(drawn, kept);
  } catch (error) {
    log.error(`pattern not checked: ${errorText(error)}`);
    return false;
  }
}
