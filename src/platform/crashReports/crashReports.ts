import type { FirebaseCrashlyticsPlugin } from '@capacitor-firebase/crashlytics';
import { errorText, log } from '../log';
import { hasShellPlugin } from '../shell';
import { stackFrames } from './stackFrames';

let reporter: { service: FirebaseCrashlyticsPlugin; currentUid: () => string } | null = null;

/** Sends an error that the app could not handle. Before start-up has come so far it does nothing. */
export function reportCrash(error: unknown): void {
  if (!reporter) return;
  const { service, currentUid } = reporter;
  service
    .recordException({
      message: errorText(error),
      stacktrace: stackFrames(error instanceof Error ? error.stack : undefined),
      keysAndValues: [
        { key: 'uid', value: currentUid(), type: 'string' },
        { key: 'fatal', value: true, type: 'boolean' },
      ],
    })
    .catch((failure) => log.warning(`crash not reported: ${errorText(failure)}`));
}

/**
 * Answers whether this build reports crashes: the shell has the service only when it was built
 * with the project file of the crash reporter. Rejected promises are logged, not reported.
 */
export async function startCrashReporter(currentUid: () => string): Promise<boolean> {
  if (!hasShellPlugin('FirebaseCrashlytics')) {
    log.debug('Crash reports are not available here');
    return false;
  }
  const { FirebaseCrashlytics } = await import('@capacitor-firebase/crashlytics');
  await FirebaseCrashlytics.setEnabled({ enabled: true });
  if (!reporter) addEventListener('error', ({ error, message }) => reportCrash(error ?? message));
  reporter = { service: FirebaseCrashlytics, currentUid };
  return true;
}
