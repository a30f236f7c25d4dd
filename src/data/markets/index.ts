export { afterLaunch } from './afterLaunch';
export {
  browseHistory,
  groupByDay,
  recordBrowse,
} from './browseHistory';
export {
  type CandleSource,
  fetchCandleRecords,
  fetchCandles,
  fetchCandlesEarly,
  followCandles,
} from './candles';
export { type Coin, type CoinNetwork, precision, readCoinNetwork } from './coins/Coin';
export {
  coinNetworks,
  coinShownAs,
  type FiatRate,
  findCoin,
  findFiatRate,
  knownNetworks,
  ownCoinName,
  platformSwitch,
  useCoin,
  useCoins,
  useFiatRate,
  useFiatRates,
  watchFiatRates,
} from './coins/coinStore';
export { type Deal, useLatestDeals } from './deals';
export { listSymbols, type MarketListQuery, marketListKey } from './lists/listSymbols';
export { chooseMarketSort, type MarketSort, useMarketSort } from './lists/marketSort';
export { rankBy, rankByColumn } from './lists/rankByColumn';
export { type Ranking, useTopSymbols } from './lists/topSymbols';
export {
  type MarketList,
  useMarketList,
  useNewListings,
  useRankedSymbols,
} from './lists/useMarketList';
export { usePacedOrder } from './lists/usePacedOrder';
export { type Listed, MARKET_TYPES, type MarketType, marketTypeOf } from './MarketType';
export { chartNameOf, sentNameOf, silenceOf } from './marketSources';
export { renewMiniCharts, useMiniChart } from './miniCharts';
export {
  bestPrices,
  formatPriceToStep,
  type OrderBook,
  type OrderBookLevel,
  useOrderBook,
} from './orderBooks';
export { startMarkets } from './startMarkets';
export { areSymbolsFresh, loadedSymbols, reloadSymbols } from './symbols/loadSymbols';
export type { MarketSymbol } from './symbols/MarketSymbol';
export {
  baseCoinOf,
  contractWords,
  quoteCoinOf,
  type SymbolName,
  splitSymbolName,
  tradedCoin,
  useSymbolIcon,
  useSymbolName,
} from './symbols/symbolNames';
export {
  findSymbol,
  knownSymbols,
  onSymbolTable,
  type SymbolTable,
  useIsOpenForTrading,
  useMultiplier,
  useQuoteCoins,
  useSymbol,
  useSymbolTable,
} from './symbols/symbolTables';
export { type SymbolTag, useSymbolTags } from './symbols/symbolTags';
export { keepTickers } from './tickers/keepTickers';
export { nextLastPrice } from './tickers/nextLastPrice';
export type { FullTicker, Ticker } from './tickers/Ticker';
export {
  latestTicker,
  liveLastPrice,
  liveMarkPrice,
  turnoverOf,
  useFollowedTickers,
  useFullTicker,
  useLastPrices,
  usePricesSince,
  useTicker,
  watchTicker,
} from './tickers/useTicker';
