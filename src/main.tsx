import { createRoot } from 'react-dom/client';
import { launch } from '@/app/launch/launch';
import { RootView } from '@/app/RootView';
import { start } from '@/app/start/start';
import { describeError, log } from '@/platform/log';
import '@/ui-kit/styles.css';

const RETRY_DELAY_MS = 5_000;

/** An error boundary shows these errors to the user, but doesn't report them. */
const reportError = async (error: unknown) =>
  (await import('@/platform/crashReports')).reportCrash(error);

async function main() {
  await start();
  const root = document.getElementById('root');
  if (!root) return;
  createRoot(root, { onCaughtError: reportError }).render(<RootView />);
  launch();
}

// Usually a file couldn't be loaded, and only the logo is displayed. Reload to try again.
main().catch((error) => {
  log.error(`Starting the app failed: ${describeError(error)}`);
  setTimeout(() => location.reload(), RETRY_DELAY_MS);
});
