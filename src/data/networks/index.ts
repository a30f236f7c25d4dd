export type { CoinNetwork } from '@/data/markets';
export {
  isExplicitlyOpen,
  isNetworkOpen,
  isStillOpen,
  normalizeName,
  type PaymentDirection,
} from './joinNetworks';
export { loadNetworkConfiguration } from './networkConfiguration';
export {
  formatMinAmount,
  isValidAddress,
  type MemoRule,
  memoRuleOf,
  splitNetworkName,
} from './networkFacts';
export { coinOfNetworkQuery, networksQuery, openCoinsQuery } from './networkQueries';
