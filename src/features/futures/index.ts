import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';

export { recordPages, routes } from './routes';

export const futuresTab = async () => (await import('./screens/FuturesTab')).FuturesTab;

/** For navigation, which leads everyone here who needs a futures account and has none. */
export async function offerFuturesAccount(): Promise<void> {
  const opening = await loadOverlay(() => import('./opening/offerFuturesAccount'));
  await opening?.offerFuturesAccount();
}
