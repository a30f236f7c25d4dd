import { stopwatch } from '@/lib/stopwatch';
import { push, unlockPages } from '@/navigation';
import { watchForeground } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { phoneStart } from '@/platform/phoneStart';
import { onEverySecond } from '@/platform/ticks';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import {
  appLockSettings,
  followLockOfOtherTabs,
  takeOverEarlierSettings,
  takeUpKeptSettings,
} from './appLockSettings';

const LOCK_PAGE = '/securityAppLockVerify';

let sinceActivity = stopwatch();
let lastActivity = Date.now();
/** The lock that lies over the app now: done when it is open. */
let locked: Promise<void> | null = null;

function countAnew() {
  sinceActivity = stopwatch();
  lastActivity = Date.now();
}

/** The root view reports every touch. After a sleep one may come before the next tick. */
export function noteActivity() {
  lockWhenIdle();
  countAnew();
}

/** Null when the app needs no lock. */
function reasonToLock(): string | null {
  const { isGesturePwdOpen, gesturePwd, isFaceIDOpen, autoLockTime } = appLockSettings;
  if (autoLockTime.get() < 0 || !isSignedIn(currentSession())) return null;
  if (!gesturePwd.get()) return null;
  if (isGesturePwdOpen.get()) return '手势密码已开启且已设置，需要锁屏';
  return isFaceIDOpen.get() ? '人脸识别已开启，需要锁屏' : null;
}

/** Ends when the app is open. Who has come from another account may go back there. */
async function lock(cameFrom: string | null = null): Promise<void> {
  if (!locked && reasonToLock()) {
    const opened = push(LOCK_PAGE, { cameFrom }, { animated: false }).then(() => {
      if (locked === opened) locked = null;
      countAnew();
    });
    locked = opened;
  }
  await locked;
}

/** Nobody else could open the lock of a user who is gone. */
function dropLock() {
  locked = null;
  unlockPages();
}

/** By so much phones put their clocks right themselves. */
const CORRECTION_MS = 5_000;

function lockWhenIdle() {
  const autoLockTime = appLockSettings.autoLockTime.get();
  const isIdle = sinceActivity() >= autoLockTime * 1000;
  // While the phone slept only this clock has counted: nobody knows for how long.
  const isSetBack = Date.now() < lastActivity - CORRECTION_MS;
  if (autoLockTime > 0 && (isIdle || isSetBack)) void lock();
}

let knownStart = Number.NaN;

/** Set back by as long as the phone has slept, its clock would hide that. */
async function lockWhenSetBack() {
  const before = knownStart;
  knownStart = await phoneStart();
  if (knownStart < before - CORRECTION_MS) void lock();
}

/**
 * Locks the app if its user wants that: whenever it has not been touched for the chosen time, and
 * before a session that the device has kept is taken up, now or later. Ends when it is open.
 */
export async function startAppLock(): Promise<void> {
  takeUpKeptSettings();
  followLockOfOtherTabs();
  onSignedIn(({ uid }) => {
    takeOverEarlierSettings(uid);
  });
  // Back from the background the next tick comes at once, and the time there has counted.
  onEverySecond(lockWhenIdle);
  watchForeground((foreground) => {
    if (foreground) void lockWhenSetBack();
    else if (appLockSettings.autoLockTime.get() === 0) void lock();
  });
  log.debug(reasonToLock() ?? '不满足锁屏条件，不跳转到锁屏界面');
  onSignedIn(({ isKept, cameFrom }) => {
    if (isKept) void lock(cameFrom);
    return dropLock;
  });
  await lock();
}
