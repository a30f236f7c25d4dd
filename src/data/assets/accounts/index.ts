export type { AccountTotals } from './AccountTotals';
export { ACCOUNTS, type KnownHoldings, TRANSFER_ACCOUNTS, transferable } from './accountTable';
export { type BalancePart, balanceQueries, coinBalancesKey } from './balanceQueries';
export type { CoinBalance } from './CoinBalance';
export { earnHoldingsQuery } from './earnHoldings';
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
