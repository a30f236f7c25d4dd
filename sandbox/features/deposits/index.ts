import type { SandboxFeature } from '../Feature';
import { networkRoutes, pauseNetwork } from './openNetworks';

/** Coins that come in from outside, and where they are sent to. */
export const deposits: SandboxFeature = {
  routes: [...networkRoutes],
  scenarios: [{ name: 'paused network', begin: pauseNetwork }],
};
