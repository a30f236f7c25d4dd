export type { AccountFeatures } from './AccountFeatures';
export type { AccountTotals } from './AccountTotals';
export { ACCOUNTS, holdsMoney, TRANSFER_ACCOUNTS, transferable } from './accountTable';
export { balanceQueries, coinBalancesKey } from './balanceQueries';
export type { CoinBalance } from './CoinBalance';
export { earnHoldingsQuery } from './earnHoldings';
export { everyCoin } from './everyCoin';
export { type FuturesAccount, type FuturesAssets, futuresAccountOf } from './FuturesAssets';
export { balanceOf, type SpotAccount } from './SpotAccount';
export {
  forgetSpot,
  reloadBalances,
  useAccountTotals,
  useCoinBalance,
  useFuturesAssets,
  useLiveBalances,
  useReloadBalances,
  useSpotBalances,
} from './useBalances';
