export { recordPages, routes } from './routes';

/**
 * Adds a callback type to that module's interface through declaration merging.
 */
declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    depositSuccess: () => void;
  }
}
