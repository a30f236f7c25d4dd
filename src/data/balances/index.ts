export type { AccountTotals } from './accounts/AccountTotals';
export type { CoinBalance } from './accounts/CoinBalance';
export type { EarnSummary } from './accounts/EarnSummary';
export type { FuturesAccount, FuturesAssets } from './accounts/FuturesAssets';
export type { SpotAccount } from './accounts/SpotAccount';
export { type BalancePart, balanceQueries, coinBalancesKey } from './balanceQueries';
export {
  reloadBalances,
  useAccountTotals,
  useCoinBalance,
  useFuturesAssets,
  useLiveBalances,
  useReloadBalances,
  useSpotBalances,
} from './useBalances';
