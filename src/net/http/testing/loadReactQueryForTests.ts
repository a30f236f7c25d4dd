import { loadReactQuery } from '../reactQuery';

/** Runs before each test file: the app renders most components only after React Query is loaded. */
await loadReactQuery();
