export type { AccountFeatures } from './AccountFeatures';
export type { AccountTotals } from './AccountTotals';
export { ACCOUNTS, holdsMoney, TRANSFER_ACCOUNTS, transferableAmount } from './accountTable';
export { allCoinBalances } from './allCoinBalances';
export { balanceQueries, coinBalancesKey } from './balanceQueries';
export type { CoinBalance } from './CoinBalance';
export { balanceOf, type CoinHoldings } from './CoinHoldings';
export { earnHoldingsQuery } from './earnHoldings';
export { type FuturesAccount, type FuturesAssets, futuresAccountOf } from './FuturesAssets';
export {
  markSpotUnknown,
  reloadBalances,
  useAccountTotals,
  useCoinBalance,
  useFuturesAssets,
  useLiveBalances,
  useReloadBalances,
  useSpotBalances,
} from './useBalances';
