import type { SandboxFeature } from '../Feature';
import { campaignRoutes, campaignScenarios } from './campaign';
import { coinLaunch, launchRoutes } from './launches';
import { noticeRoutes } from './notices';
import { quickEntryRoutes } from './quickEntries';

/** What the home page shows besides prices and balances. */
export const home: SandboxFeature = {
  routes: [...quickEntryRoutes, ...launchRoutes, ...campaignRoutes, ...noticeRoutes],
  scenarios: [coinLaunch, ...campaignScenarios],
};
