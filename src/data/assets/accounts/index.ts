export type { AccountTotals } from './AccountTotals';
export { type BalancePart, balanceQueries, coinBalancesKey } from './balanceQueries';
export type { CoinBalance } from './CoinBalance';
export type { EarnSummary } from './EarnSummary';
export type { FuturesAccount, FuturesAssets } from './FuturesAssets';
export type { SpotAccount } from './SpotAccount';
export {
  reloadBalances,
  useAccountTotals,
  useCoinBalance,
  useFuturesAssets,
  useLiveBalances,
  useReloadBalances,
  useSpotBalances,
} from './useBalances';
