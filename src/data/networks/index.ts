export type { CoinNetwork } from '@/data/markets';
export { loadNetworkConfiguration } from './configuration';
export {
  type DepositOrWithdrawal,
  isExplicitlyOpen,
  isNetworkOpen,
  isStillOpen,
  normalizeName,
} from './joinNetworks';
export {
  formatMinAmount,
  isValidAddress,
  type MemoRule,
  memoRuleOf,
  splitNetworkName,
} from './networkFacts';
export { coinOfNetworkQuery, networksQuery, openCoinsQuery } from './networkQueries';
