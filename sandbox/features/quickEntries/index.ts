import type { SandboxFeature } from '../Feature';
import { quickEntryRoutes } from './quickEntries';

/** The shortcuts of the home page, and those that the user has chosen. */
export const quickEntries: SandboxFeature = { routes: quickEntryRoutes };
