export {
  browseHistory,
  groupByDay,
  recordBrowse,
} from './browseHistory';
export {
  type CandleSource,
  fetchCandleRecords,
  fetchCandles,
  followCandles,
  preloadCandles,
} from './candles';
export { type Coin, type CoinNetwork, precision, readCoinNetwork } from './coins/Coin';
export {
  canonicalCoinName,
  coinNameByDisplayName,
  coinNetworks,
  type FiatRate,
  findCoin,
  findFiatRate,
  loadedNetworks,
  platformSwitch,
  useCoin,
  useCoins,
  useFiatRate,
  useFiatRates,
  watchFiatRates,
} from './coins/coinStore';
export { type Deal, useLatestDeals } from './deals';
export { listSymbols, type MarketListQuery, marketListKey } from './lists/listSymbols';
export { type MarketSort, setMarketSort, useMarketSort } from './lists/marketSort';
export { rankBy, rankByColumn } from './lists/rankByColumn';
export { type Ranking, useTopSymbols } from './lists/topSymbols';
export {
  type MarketList,
  useMarketList,
  useNewListings,
  useRankedSymbols,
} from './lists/useMarketList';
export { useThrottledOrder } from './lists/useThrottledOrder';
export { MARKET_TYPES, type MarketType, marketTypeOf, type SymbolRef } from './MarketType';
export { exchangeSymbolOf, outageStoreOf, recordSymbolOf } from './marketSources';
export { reloadMiniCharts, useMiniChart } from './miniCharts';
export {
  bestPrices,
  formatPriceToStep,
  type OrderBook,
  type OrderBookLevel,
  useOrderBook,
} from './orderBooks';
export { startMarkets } from './startMarkets';
export { areSymbolsFresh, loadSymbols, reloadSymbols } from './symbols/loadSymbols';
export type { MarketSymbol } from './symbols/MarketSymbol';
export {
  baseCoinOf,
  quoteCoinOf,
  type SymbolCoins,
  splitContractSymbol,
  splitSymbolName,
  tradedCoin,
  useSymbolCoins,
  useSymbolIcon,
} from './symbols/symbolNames';
export {
  findSymbol,
  loadedSymbols,
  type SymbolTable,
  useIsOpenForTrading,
  useMultiplier,
  useQuoteCoins,
  useSymbol,
  useSymbolTable,
  watchSymbolTable,
} from './symbols/symbolTables';
export { type SymbolTag, useSymbolTags } from './symbols/symbolTags';
export { fetchLastPrice } from './tickers/fetchLastPrice';
export { storeTickersOnPause } from './tickers/storeTickersOnPause';
export type { FullTicker, Ticker } from './tickers/Ticker';
export {
  latestTicker,
  liveLastPrice,
  liveMarkPrice,
  turnoverOf,
  useFollowTickers,
  useFullTicker,
  useLastPrices,
  useNewerPrices,
  useTicker,
  watchTicker,
} from './tickers/useTicker';
export { watchLaunches } from './watchLaunches';
