import { loadReactQuery } from '../reactQuery';

/** Tests render components that the app shows only after React Query is loaded. */
await loadReactQuery();
