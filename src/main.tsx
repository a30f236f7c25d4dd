import { createRoot } from 'react-dom/client';
import { launch } from '@/app/launch/launch';
import { RootView } from '@/app/RootView';
import { start } from '@/app/start/start';
import { errorText, log } from '@/platform/log';
import '@/ui-kit/styles.css';

const RETRY_DELAY_MS = 5_000;

/** The page that failed shows it to the user; nobody else would hear of it. */
const report = async (error: unknown) =>
  (await import('@/platform/crashReports')).reportCrash(error);

async function main() {
  await start();
  const root = document.getElementById('root');
  if (!root) return;
  createRoot(root, { onCaughtError: report }).render(<RootView />);
  launch();
}

// Most often some file has not come: nothing but the logo is there to go on with.
main().catch((error) => {
  log.error(`The app can't start: ${errorText(error)}`);
  setTimeout(() => location.reload(), RETRY_DELAY_MS);
});
