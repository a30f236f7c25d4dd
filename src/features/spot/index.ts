import type { RecordPages } from '@/views/records';

export { routes } from './routes';

export const spotTab = async () => (await import('./screens/SpotTab')).SpotTab;

export const recordPages: RecordPages = {
  spotOrders: async () => (await import('./screens/OrderRecords')).OrderRecords,
};
