export type { CoinNetwork } from '@/data/markets';
export {
  type DepositOrWithdrawal,
  isExplicitlyOpen,
  isNetworkOpen,
  isStillOpen,
  normalizeName,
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
