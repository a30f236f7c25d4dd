import { createRoot } from 'react-dom/client';
import '../styles.css';
import { PreviewPage } from './PreviewPage';

// ?part=Button&look=light&lang=en&vision=cvd&price=redUp
const query = new URLSearchParams(location.search);
const page = document.documentElement;
page.dataset.look = query.get('look') ?? 'dark';
page.dataset.vision = query.get('vision') ?? 'normal';
page.dataset.priceStyle = query.get('price') ?? 'greenUp';

const root = document.getElementById('root');
if (root) createRoot(root).render(<PreviewPage part={query.get('part')} />);
