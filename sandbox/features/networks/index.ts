import type { SandboxFeature } from '../Feature';
import { networkRoutes, pauseNetwork } from './openNetworks';

/** The networks that coins travel on, into the exchange and out of it. */
export const networks: SandboxFeature = {
  routes: networkRoutes,
  scenarios: [
    {
      name: 'paused network',
      about:
        'A network is closed: { "way": "deposit", "coin": "USDT", "network": "TRC20" }; without "network" all of the coin.',
      begin: pauseNetwork,
    },
  ],
};
