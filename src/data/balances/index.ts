export type { AccountTotals } from './accounts/AccountTotals';
export type { CoinBalance } from './accounts/CoinBalance';
export type { EarnSummary } from './accounts/EarnSummary';
export type { FuturesAccount, FuturesAssets } from './accounts/FuturesAssets';
export type { SpotAccount } from './accounts/SpotAccount';
export { type BalancePart, balanceQueries } from './balanceQueries';
export {
  useAccountTotals,
  useCoinBalance,
  useEarnSummary,
  useFuturesAssets,
  useOverviewBalances,
  useSpotBalances,
} from './useBalances';
export { useLiveBalances } from './useLiveBalances';
export { useReloadBalances } from './useReloadBalances';
