import { createRoot } from 'react-dom/client';
import { launch } from '@/app/launch/launch';
import { RootView } from '@/app/RootView';
import { start } from '@/app/start/start';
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

// Some file has not come: nothing but the logo is there to go on with.
main().catch(() => setTimeout(() => location.reload(), RETRY_DELAY_MS));
