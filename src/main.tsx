import { createRoot } from 'react-dom/client';
import { RootView } from '@/app/RootView';
import { initKvStore } from '@/platform/storage';
import { initTexts } from '@/texts';
import { initTheme } from '@/ui-kit/theme';
import '@/ui-kit/styles.css';

async function start() {
  await initKvStore();
  initTheme();
  await initTexts();
  const root = document.getElementById('root');
  if (root) createRoot(root).render(<RootView />);
}

void start();
