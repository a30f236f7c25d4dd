/*
 * Tests the app lock against a test exchange, with the clock, the page visibility and the stored
 * settings under the tests' control. `openLocked` signs a user in, stores a pattern lock, starts
 * the lock and returns the app with helpers to hide and unlock it. The tests then move the time,
 * switch accounts or restart the app, and read `currentLocation()` to see whether the lock page is
 * displayed. Those that hash patterns or switch accounts after `openLocked` first go back to real
 * timers.
 */
import { afterAll, afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { startApp } from '@/session/testing/startApp';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';

const LOCK = '/securityAppLockVerify';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Starts the app for a user with a pattern lock, so that the lock is displayed. With `bootTime`,
 * a simulated phone shell reports when the phone was started.
 */
async function openLocked(autoLockSeconds: number, bootTime?: () => number) {
  // Stands in for the page: `hidden` can be changed, and `visibilitychange` can be dispatched on
  // it.
  const device = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal('document', device);
  const app = await startApp(exchange);
  await app.signIn();
  app.writeStored('auth_is_gesture_pwd_open_key', 'true', 'user');
  // The colon keeps this from being taken for a plain pattern. It needn't match any pattern, since
  // `unlock` closes the lock page without checking one.
  app.writeStored('auth_gesture_pwd_key', 'salt:hash', 'user');
  app.writeStored('auth_auto_lock_time_key', String(autoLockSeconds), 'user');
  // Imported only now because a static import would load the lock before `document` is stubbed and
  // the app has started.
  const { noteActivity, startAppLock } = await import('.');
  if (bootTime) {
    installFakeShell({ ShellChannels: { invoke: () => ({ value: bootTime() }) } });
    // Otherwise later tests would also find a phone shell.
    onTestFinished(() => void Reflect.deleteProperty(globalThis, 'Capacitor'));
  }
  // Comes after the sign-in, which needs the exchange, and before `startAppLock`, whose ticks must
  // run on simulated time.
  vi.useFakeTimers();
  // Not awaited, since it resolves only once the app is unlocked.
  const unlocked = startAppLock();
  const setHidden = (hidden: boolean) => {
    device.hidden = hidden;
    device.dispatchEvent(new Event('visibilitychange'));
  };
  const unlock = async () => {
    app.closeLockScreen();
    // Lets the callback in `lock` run, which clears `untilUnlocked` and restarts the idle time.
    // Until then, another call of `lock` would open no page.
    await Promise.resolve();
  };
  return { ...app, noteActivity, unlocked, setHidden, unlock };
}

test('locks the app at start, and again after the chosen time without a touch', async () => {
  const { currentLocation, noteActivity, unlocked, unlock } = await openLocked(60);
  expect(currentLocation()).toBe(LOCK);
  await unlock();
  await unlocked;
  expect(currentLocation()).toBe('/main');

  // The touch at 59 s restarts the count, so 118 s after unlocking the app is still open. It locks
  // at 119 s, when exactly 60 s have passed without a touch.
  await vi.advanceTimersByTimeAsync(59_000);
  noteActivity();
  await vi.advanceTimersByTimeAsync(59_000);
  expect(currentLocation()).toBe('/main');
  await vi.advanceTimersByTimeAsync(1_000);
  expect(currentLocation()).toBe(LOCK);
});

test('locks in the background immediately if the chosen time is 0, and otherwise counts the time spent there', async () => {
  const app = await openLocked(0);
  await app.unlock();
  app.setHidden(true);
  expect(app.currentLocation()).toBe(LOCK);
  app.setHidden(false);
  await app.unlock();

  app.writeStored('auth_auto_lock_time_key', '300', 'user');
  app.setHidden(true);
  // Moves the clock without firing a timer, so the app is still open on the next line. Returning
  // to the foreground runs the idle check at once, and 300 s reach the limit.
  vi.setSystemTime(Date.now() + 300_000);
  expect(app.currentLocation()).toBe('/main');
  app.setHidden(false);
  expect(app.currentLocation()).toBe(LOCK);
});

test('locks on the first touch after the device was asleep, even before the next timer tick', async () => {
  const app = await openLocked(60);
  await app.unlock();
  vi.setSystemTime(Date.now() + 60_000);
  // `noteActivity` has to check the idle time before it restarts it. In the opposite order, the 60
  // s asleep would be forgotten and the app would stay open.
  app.noteActivity();
  expect(app.currentLocation()).toBe(LOCK);
  await app.unlock();
  await vi.advanceTimersByTimeAsync(59_000);
  expect(app.currentLocation()).toBe('/main');
});

test('locks if the clock is set back by more than an automatic correction', async () => {
  const app = await openLocked(60);
  await app.unlock();
  // Phones correct their clocks automatically. That neither locks the app nor restarts the idle
  // time.
  vi.setSystemTime(Date.now() - 4_000);
  await vi.advanceTimersByTimeAsync(59_000);
  expect(app.currentLocation()).toBe('/main');
  await vi.advanceTimersByTimeAsync(1_000);
  expect(app.currentLocation()).toBe(LOCK);
  await app.unlock();

  // An hour back is beyond the 5 s allowed, so the next tick locks the app although it was idle
  // for only a second.
  vi.setSystemTime(Date.now() - 3_600_000);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(app.currentLocation()).toBe(LOCK);
});

// The clock itself isn't changed here, so `lockWhenIdle` notices nothing. Only the reported boot
// time moves back, as it does on a phone whose clock is set back.
test('locks if the clock is set back while the phone is asleep, so that no time seems to have passed', async () => {
  let bootTime = 1_000_000;
  const app = await openLocked(60, () => bootTime);
  await app.unlock();
  const wake = async () => {
    app.setHidden(true);
    app.setHidden(false);
    // `lockWhenSetBack` decides only when the boot time has arrived, so pending imports, timers
    // and promises have to finish first.
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(0);
  };
  // From 1,000,000 to 996,000 is within the tolerance of 5,000 ms. The second step, to -2,604,000,
  // is far beyond it.
  bootTime -= 4_000;
  await wake();
  expect(app.currentLocation()).toBe('/main');
  bootTime -= 3_600_000;
  await wake();
  expect(app.currentLocation()).toBe(LOCK);
});

test('blocks all navigation until the app is unlocked, and removes the lock when its user signs out', async () => {
  const app = await openLocked(60);
  app.push('/settings');
  app.go('/main/1/5');
  app.push('/currency');
  app.pop();
  app.popBackTo('/main');
  app.pressBack();
  expect(app.currentLocation()).toBe(LOCK);
  // The page pushed during the lock appears only after unlocking.
  app.push('/currency');
  await app.unlock();
  expect(app.currentLocation()).toBe('/currency');

  await vi.advanceTimersByTimeAsync(60_000);
  expect(app.currentLocation()).toBe(LOCK);
  const session = app.currentSession();
  if (app.isSignedIn(session)) await app.signOutLocally(session);
  // Signing out closes the lock page without an unlock, which uncovers the page below it.
  expect(app.currentLocation()).toBe('/currency');
});

test('locks when a saved session is resumed, but not after a new sign-in', async () => {
  const app = await openLocked(60);
  vi.useRealTimers();
  await app.unlock();

  const adding = app.addAccount();
  expect(app.currentLocation()).toBe('/login');
  // Going back from the sign-in page resumes the saved session, which counts as restored and
  // therefore locks.
  app.pressBack();
  expect(await adding).toBe('noChange');
  expect(app.currentSession().uid).toBe('10000001');
  expect(app.currentLocation()).toBe(LOCK);
  await app.unlock();

  const addingAnother = app.addAccount();
  await app.signIn('10000002');
  app.pop();
  expect(await addingAnother).toBe('success');
  expect(app.currentLocation()).toBe('/main');
  expect(await app.switchTo('10000001')).toBe('success');
  expect(app.currentLocation()).toBe(LOCK);
  // Users who can't unlock this account can still return to the one that they came from.
  expect(await app.switchTo('10000002')).toBe('success');
  // The lock of 10000001 went with its session, and 10000002 has no stored pattern that would call
  // for one.
  expect(app.currentLocation()).toMatch('/main');
});

test('remembers the number of wrong patterns after a restart, until it is reset', async () => {
  const app = await openLocked(60);
  vi.useRealTimers();
  const lock = await import('.');
  expect(await lock.setPattern([0, 1, 2, 5])).toBe(true);
  // The same points in reverse order are a different pattern.
  expect(await lock.isCorrectPattern([5, 2, 1, 0])).toBe(false);
  expect(await lock.isCorrectPattern([0, 1, 2, 5])).toBe(true);
  // `isCorrectPattern` doesn't count by itself: after the wrong pattern above, the first counted
  // attempt still leaves 4 of 5.
  for (const remaining of [4, 3])
    expect(await lock.patternAttempts.countWrongAttempt()).toBe(remaining);

  // Starting again with the same vault simulates a restart. The lock is then imported again to get
  // the one that belongs to the new app.
  const restarted = await startApp(exchange, app.vault);
  expect(restarted.isSignedIn(restarted.currentSession())).toBe(true);
  const restartedLock = await import('.');
  expect(restartedLock.patternAttempts.remaining()).toBe(3);
  await restartedLock.patternAttempts.reset();
  expect(restartedLock.patternAttempts.remaining()).toBe(5);
});

test('keeps a new lock even if the app ends before the browser has written its settings to disk', async () => {
  const app = await openLocked(60);
  vi.useRealTimers();
  const lock = await import('.');
  expect(await lock.setPattern([0, 1, 2, 5])).toBe(true);
  lock.setAutoLockTime(0);

  const restarted = await startApp(exchange, app.vault);
  const restartedLock = await import('.');
  // The browser has lost the settings. `startAppLock` restores them from the secure storage.
  expect(restartedLock.hasLock('10000001')).toBe(false);
  // The settings are restored before the first `await` in `startAppLock`, so the lock page can be
  // expected right away.
  void restartedLock.startAppLock();
  expect(restarted.currentLocation()).toBe(LOCK);
  expect(await restartedLock.isCorrectPattern([0, 1, 2, 5])).toBe(true);
  expect(restartedLock.appLockSettings.autoLockTime.get()).toBe(0);
  expect(await restartedLock.removeAccountsAndSignIn()).toBe(true);
  // A backup left in the vault would bring the lock back at the next start.
  expect([...(await app.vault.load())].filter(([key]) => key.includes('gesture'))).toEqual([]);
});

test('accepts a pattern that an earlier version stored as plain text, and replaces it by a verifier', async () => {
  const app = await openLocked(60);
  vi.useRealTimers();
  const { isCorrectPattern } = await import('.');
  app.writeStored('auth_gesture_pwd_key', '0124', 'user');
  expect(await isCorrectPattern([0, 1, 2, 5])).toBe(false);
  expect(await isCorrectPattern([0, 1, 2, 4])).toBe(true);
  // The right pattern is accepted at once, while its verifier is still being computed and stored
  // in the background. The last check then goes through the verifier.
  await vi.waitFor(() => expect(app.readStored('auth_gesture_pwd_key', 'user')).toContain(':'));
  expect(await isCorrectPattern([0, 1, 2, 4])).toBe(true);
});

test('keeps a lock that an earlier version stored under other keys', async () => {
  const app = await startApp(exchange);
  await app.signIn();
  const oldSettings = {
    auth_is_gesture_pwd_open_key10000001: 'true',
    auth_gesture_pwd_key10000001: '0124',
    auth_auto_lock_time_key10000001: '900',
  };
  for (const [key, value] of Object.entries(oldSettings)) app.writeStored(key, value);
  const { appLockSettings, isCorrectPattern, startAppLock } = await import('.');
  // The old settings have to be moved before `startAppLock` looks for a reason to lock, or the app
  // would open unlocked.
  void startAppLock();
  expect(app.currentLocation()).toBe(LOCK);
  expect(appLockSettings.autoLockTime.get()).toBe(900);
  expect(await isCorrectPattern([0, 1, 2, 4])).toBe(true);
  for (const key of Object.keys(oldSettings)) expect(app.readStored(key)).toBeNull();
});

test('stays locked until all accounts are removed from the device, which also works offline', async () => {
  const app = await openLocked(60);
  vi.useRealTimers();
  const { removeAccountsAndSignIn } = await import('.');
  const { write } = app.vault;
  vi.stubGlobal('fetch', async () => {
    throw new TypeError('Failed to fetch');
  });
  app.vault.write = async () => {
    throw new Error('disk full');
  };
  // Without a connection and with a failing vault, nothing may be given up: the lock page stays,
  // and the pattern remains switched on.
  expect(await removeAccountsAndSignIn()).toBe(false);
  expect(app.currentLocation()).toBe(LOCK);
  expect(app.readStored('auth_is_gesture_pwd_open_key', 'user')).toBe('true');

  // Only the vault recovers. Requests still fail, which shows that removing the accounts doesn't
  // depend on the exchange.
  app.vault.write = write;
  expect(await removeAccountsAndSignIn()).toBe(true);
  expect(app.savedAccounts()).toEqual([]);
  expect(app.isSignedIn(app.currentSession())).toBe(false);
  expect(app.currentLocation()).toBe('/login');
});
