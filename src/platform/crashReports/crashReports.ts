import type { FirebaseCrashlyticsPlugin } from '@capacitor-firebase/crashlytics';
import { describeError, log } from '../log';
import { hasShellPlugin } from '../shell';
import { stackFrames } from './stackFrames';

let reporter: { service: FirebaseCrashlyticsPlugin; currentUid: () => string } | null = null;

/**
 * Reports an error that the app couldn't handle. Does nothing before `startCrashReporter` has
 * finished.
 */
export function reportCrash(error: unknown): void {
  if (!reporter) return;
  const { service, currentUid } = reporter;
  service
    .recordException({
      message: describeError(error),
      stacktrace: stackFrames(error instanceof Error ? error.stack : undefined),
      keysAndValues: [
        { key: 'uid', value: currentUid(), type: 'string' },
        { key: 'fatal', value: true, type: 'boolean' },
      ],
    })
    .catch((failure) => log.warning(`Reporting a crash failed: ${describeError(failure)}`));
}

/**
 * Starts to report errors that the app couldn't handle. Returns false if this build can't: the
 * shell has the service only if it was built with the project file of the crash reporter. Unhandled
 * rejections are logged, not reported.
 */
export async function startCrashReporter(currentUid: () => string): Promise<boolean> {
  if (!hasShellPlugin('FirebaseCrashlytics')) {
    log.debug('Crash reports are not available in this build');
    return false;
  }
  const { FirebaseCrashlytics } = await import('@capacitor-firebase/crashlytics');
  await FirebaseCrashlytics.setEnabled({ enabled: true });
  if (!reporter) addEventListener('error', ({ error, message }) => reportCrash(error ?? message));
  reporter = { service: FirebaseCrashlytics, currentUid };
  return true;
}
