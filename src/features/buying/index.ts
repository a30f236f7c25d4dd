import type { RecordPages } from '@/views/records';

export { routes } from './routes';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    depositSuccess: () => void;
  }
}

export const recordPages: RecordPages = {
  c2cOrders: async () => (await import('./screens/OrderRecords')).OrderRecords,
};
