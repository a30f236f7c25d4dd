import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';

export { routes } from './routes';

/** For scan buttons, which stand on the first screen already. */
export const scanAndOpen = async () =>
  (await loadOverlay(() => import('./scanAndOpen')))?.scanAndOpen();
