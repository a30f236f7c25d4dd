import { smallCoins } from '../markets/smallCoins';
import type { Scenario } from './Scenario';

const BUSY_SYMBOLS = 600;
const BUSY_TICKS = 2000;

export const marketScenarios: readonly Scenario[] = [
  {
    name: 'busy market',
    begin({ conditions, markets }) {
      const missing = BUSY_SYMBOLS - markets.count('spot');
      for (const coin of smallCoins(missing)) markets.listSpot(coin, 'USDT');
      conditions.pace = BUSY_SYMBOLS / BUSY_TICKS;
    },
  },
];
