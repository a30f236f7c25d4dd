import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';

export { recordPages, routes } from './routes';

export const futuresTab = async () => (await import('./screens/FuturesTab')).FuturesTab;

/**
 * Called by the navigation when a user without a futures account opens something that needs one.
 */
export async function offerFuturesAccount(): Promise<void> {
  const module = await loadOverlay(() => import('./account/offerFuturesAccount'));
  await module?.offerFuturesAccount();
}
