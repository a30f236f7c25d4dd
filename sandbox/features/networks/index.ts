import type { SandboxFeature } from '../Feature';
import { networkRoutes, pauseNetwork } from './openNetworks';

/** The networks that coins travel on, into the exchange and out of it. */
export const networks: SandboxFeature = {
  routes: networkRoutes,
  scenarios: [
    {
      name: 'paused network',
      about:
        'Pauses deposits or withdrawals on a network: { "way": "deposit", "coin": "USDT", "network": "TRC20" }. Without "network", pauses all networks of the coin.',
      begin: pauseNetwork,
    },
  ],
};
