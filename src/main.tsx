import { createRoot } from 'react-dom/client';
import { RootView } from '@/app/RootView';
import '@/ui-kit/styles.css';

const root = document.getElementById('root');
if (root) createRoot(root).render(<RootView />);
