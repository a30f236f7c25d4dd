export type { CoinNetwork } from '@/data/markets';
export { loadConfiguration } from './configuration';
export { isNetworkOpen, isOffered, isSurelyOpen, type NetworkWay, plainName } from './joinNetworks';
export {
  fitsNetwork,
  leastAmount,
  type MemoRule,
  memoRuleOf,
  networkName,
} from './networkFacts';
export { coinOfNetworkQuery, networksQuery, openCoinsQuery } from './networkQueries';
