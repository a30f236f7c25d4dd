export { recordPages, routes } from './routes';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    depositSuccess: () => void;
  }
}
