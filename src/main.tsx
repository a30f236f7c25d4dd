import { createRoot } from 'react-dom/client';
import { RootView } from '@/app/RootView';
import { start } from '@/app/start/start';
import '@/ui-kit/styles.css';

async function main() {
  await start();
  const root = document.getElementById('root');
  if (!root) return;
  createRoot(root).render(<RootView />);
  // Twice, because the first callback runs before the first frame is drawn.
  requestAnimationFrame(() =>
    requestAnimationFrame(() =>
      import('@/app/start/startServices').then(({ startServices }) => startServices()),
    ),
  );
}

void main();
