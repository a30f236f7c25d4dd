import type { SandboxFeature } from '../Feature';
import { quickEntryRoutes } from './quickEntries';

/** Shortcuts on the home page. */
export const quickEntries: SandboxFeature = { routes: quickEntryRoutes };
