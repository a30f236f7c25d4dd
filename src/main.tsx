import { createRoot } from 'react-dom/client';
import { RootView } from '@/app/RootView';
import { start } from '@/app/start/start';
import { reportCrash } from '@/platform/crashReports';
import '@/ui-kit/styles.css';

async function main() {
  await start();
  const root = document.getElementById('root');
  if (!root) return;
  // The page that failed shows it to the user; nobody else would hear of it.
  createRoot(root, { onCaughtError: reportCrash }).render(<RootView />);
  // Twice, because the first callback runs before the first frame is drawn.
  requestAnimationFrame(() =>
    requestAnimationFrame(() =>
      import('@/app/start/startServices').then(({ startServices }) => startServices()),
    ),
  );
}

void main();
