export type { CoinNetwork } from '@/data/markets';
export { loadNetworkConfiguration } from './configuration';
export {
  type DepositOrWithdrawal,
  isExplicitlyOpen,
  isNetworkOpen,
  isOffered,
  normalizeName,
} from './joinNetworks';
export {
  isValidAddress,
  leastAmount,
  type MemoRule,
  memoRuleOf,
  splitNetworkName,
} from './networkFacts';
export { coinOfNetworkQuery, networksQuery, openCoinsQuery } from './networkQueries';
