import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';

export { routes } from './routes';

/** Loads the scanner on the first tap: the home page has a scan button, and must start fast. */
export const scanAndOpen = async () =>
  (await loadOverlay(() => import('./scanAndOpen')))?.scanAndOpen();
