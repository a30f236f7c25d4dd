import type { SandboxFeature } from '../Feature';
import { networkRoutes, pauseNetwork } from './findOpenNetworks';

/** Blockchain networks for deposits and withdrawals. */
export const networks: SandboxFeature = {
  routes: networkRoutes,
  scenarios: [
    {
      name: 'paused network',
      about:
        'Pauses deposits or withdrawals on a network: { "direction": "deposit", "coin": "USDT", "network": "TRC20" }. Without "network", pauses all networks of the coin.',
      begin: pauseNetwork,
    },
  ],
};
