import { stopwatch } from '@/lib/stopwatch';
import { closeLockScreen, push } from '@/navigation';
import { watchForeground } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { phoneBootTime } from '@/platform/phoneBootTime';
import { onEverySecond } from '@/platform/ticks';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import {
  appLockSettings,
  followLockOfOtherTabs,
  migrateLockSettings,
  restoreLockSettings,
} from './appLockSettings';

const LOCK_PAGE = '/securityAppLockVerify';

let sinceActivity = stopwatch();
let lastActivity = Date.now();
/** Resolves when the user has unlocked the app. Null while the app isn't locked. */
let untilUnlocked: Promise<void> | null = null;

function resetIdleTime() {
  sinceActivity = stopwatch();
  lastActivity = Date.now();
}

/**
 * Restarts the idle time. The root view calls this on every touch. After the device was asleep, a
 * touch may come before the next timer tick, so this first locks the app if necessary.
 */
export function noteActivity() {
  lockWhenIdle();
  resetIdleTime();
}

/** Returns the reason to lock the app, for the log, or null if no lock is needed. */
function reasonToLock(): string | null {
  const { isGesturePwdOpen, gesturePwd, isFaceIDOpen, autoLockTime } = appLockSettings;
  if (autoLockTime.get() < 0 || !isSignedIn(currentSession())) return null;
  if (!gesturePwd.get()) return null;
  if (isGesturePwdOpen.get()) return '手势密码已开启且已设置，需要锁屏';
  return isFaceIDOpen.get() ? '人脸识别已开启，需要锁屏' : null;
}

/**
 * Locks the app if necessary, and resolves when it is unlocked. `cameFrom` is the ID of the account
 * that the user has switched from; the lock page offers to return to it.
 */
async function lock(cameFrom: string | null = null): Promise<void> {
  if (!untilUnlocked && reasonToLock()) {
    const unlocked = push(LOCK_PAGE, { cameFrom }, { animated: false }).then(() => {
      if (untilUnlocked === unlocked) untilUnlocked = null;
      resetIdleTime();
    });
    untilUnlocked = unlocked;
  }
  await untilUnlocked;
}

/** Removes the lock of a user who has signed out. Nobody else could unlock it. */
function dropLock() {
  untilUnlocked = null;
  closeLockScreen();
}

/** Maximum by which phones correct their clocks automatically. */
const MAX_CORRECTION_MS = 5_000;

function lockWhenIdle() {
  const autoLockTime = appLockSettings.autoLockTime.get();
  const isIdle = sinceActivity() >= autoLockTime * 1000;
  // While the phone was asleep, only the device clock kept running. If that was set back, the idle
  // time is unknown, so lock the app.
  const isSetBack = Date.now() < lastActivity - MAX_CORRECTION_MS;
  if (autoLockTime > 0 && (isIdle || isSetBack)) void lock();
}

let lastBootTime = Number.NaN;

/**
 * Locks the app if the clock was set back while the phone was asleep. `lockWhenIdle` misses this if
 * the clock was set back by no more than the time asleep.
 */
async function lockWhenSetBack() {
  const previousBootTime = lastBootTime;
  lastBootTime = await phoneBootTime();
  if (lastBootTime < previousBootTime - MAX_CORRECTION_MS) void lock();
}

/**
 * Starts the app lock, for users who have set one. It locks the app after the chosen time without a
 * touch, and whenever a saved session is resumed, now or later. Resolves when the app is unlocked.
 */
export async function startAppLock(): Promise<void> {
  restoreLockSettings();
  followLockOfOtherTabs();
  onSignedIn(({ uid }) => {
    migrateLockSettings(uid);
  });
  // Also runs immediately when the app returns to the foreground. The time in the background counts
  // as idle.
  onEverySecond(lockWhenIdle);
  watchForeground((foreground) => {
    if (foreground) void lockWhenSetBack();
    else if (appLockSettings.autoLockTime.get() === 0) void lock();
  });
  log.debug(reasonToLock() ?? '不满足锁屏条件，不跳转到锁屏界面');
  onSignedIn(({ isRestored, previousUid }) => {
    if (isRestored) void lock(previousUid);
    return dropLock;
  });
  await lock();
}
