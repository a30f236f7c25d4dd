import type { SandboxFeature } from '../Feature';
import { campaignRoutes, campaignScenarios } from './campaign';

/** Advertising campaigns on the home page. */
export const home: SandboxFeature = {
  routes: campaignRoutes,
  scenarios: campaignScenarios,
};
