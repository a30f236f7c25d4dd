import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import type { RecordPages } from '@/views/records';

export { routes } from './routes';

export const recordPages: RecordPages = {
  futuresOrders: async () => (await import('./screens/FuturesRecords')).FuturesRecords,
};

export const futuresTab = async () => (await import('./screens/FuturesTab')).FuturesTab;

/** For navigation, which leads everyone here who needs a futures account and has none. */
export async function offerFuturesAccount(): Promise<void> {
  const isHere = watchPlace();
  const opening = await import('./opening/offerFuturesAccount');
  if (isHere()) await opening.offerFuturesAccount();
}
