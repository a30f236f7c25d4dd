import { createRoot } from 'react-dom/client';
import { RootView } from '@/app/RootView';

const root = document.getElementById('root');
if (root) createRoot(root).render(<RootView />);
