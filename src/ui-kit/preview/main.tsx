import { createRoot } from 'react-dom/client';
import { initKvStore } from '@/platform/storage';
import { changeLocale, loadAllTexts } from '@/texts';
import { resolveLocale } from '@/texts/locales';
import '../styles.css';
import { OverlayHost } from '../overlays/OverlayHost';
import { PreviewPage } from './PreviewPage';

// Options in the URL: `?part=Button&scheme=light&lang=en&vision=cvd&price=redUp`
const query = new URLSearchParams(location.search);
const page = document.documentElement;
page.dataset.colourScheme = query.get('scheme') ?? 'dark';
page.dataset.vision = query.get('vision') ?? 'normal';
page.dataset.priceStyle = query.get('price') ?? 'greenUp';
await initKvStore();
await changeLocale(resolveLocale([query.get('lang') ?? 'zh']));
await loadAllTexts();

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <>
      <PreviewPage part={query.get('part')} />
      <OverlayHost />
    </>,
  );
