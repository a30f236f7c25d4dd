export type { CandleSource } from './candles/CandleSource';
export { fetchCandles } from './candles/fetchCandles';
export { followCandles } from './candles/followCandles';
export type { Coin } from './coins/Coin';
export type { CoinNetwork } from './coins/CoinNetwork';
export { coinNetworks, findCoin, platformSwitch } from './coins/coinStore';
export { type FiatRate, useFiatRate } from './coins/fiatRates';
export { useCoin, useCoinNetworks, useCoins } from './coins/useCoin';
export type { Deal } from './deals/Deal';
export { useLatestDeals } from './deals/useLatestDeals';
export { type BrowseRecord, browseHistory, recordBrowse } from './history/browseHistory';
export { type BrowseDay, groupByDay } from './history/groupByDay';
export type { Listed } from './Listed';
export { type MarketListQuery, marketListKey } from './lists/MarketListQuery';
export { chooseMarketSort, type MarketSort, useMarketSort } from './lists/marketSort';
export { rankBy } from './lists/rankBy';
export { rankByColumn } from './lists/rankByColumn';
export { type MarketList, useMarketList } from './lists/useMarketList';
export { useNewListings } from './lists/useNewListings';
export { usePacedOrder } from './lists/usePacedOrder';
export { useRankedSymbols } from './lists/useRankedSymbols';
export { MARKET_TYPES, type MarketType, marketTypeOf } from './MarketType';
export type { MiniChart } from './miniCharts/fetchMiniCharts';
export { useMiniChart } from './miniCharts/useMiniChart';
export { formatPriceToStep } from './orderBooks/formatPriceToStep';
export type { OrderBook, OrderBookLevel } from './orderBooks/OrderBook';
export { useOrderBook } from './orderBooks/useOrderBook';
export { startMarkets } from './startMarkets';
export type { ContractLimits, ContractRecord } from './symbols/ContractRecord';
export { loadedSymbols, reloadSymbols } from './symbols/loadSymbols';
export type { MarketSymbol } from './symbols/MarketSymbol';
export type { SpotRecord } from './symbols/SpotRecord';
export type { SymbolTag } from './symbols/SymbolTag';
export {
  baseCoinOf,
  quoteCoinOf,
  type SymbolName,
  splitSymbolName,
} from './symbols/symbolNames';
export { findSymbol, onSymbolTable, type SymbolTable } from './symbols/symbolTables';
export { useIsOpenForTrading } from './symbols/useIsOpenForTrading';
export { useQuoteCoins } from './symbols/useQuoteCoins';
export { useSymbol, useSymbolTable } from './symbols/useSymbol';
export { useSymbolIcon, useSymbolName } from './symbols/useSymbolName';
export { useSymbolTags } from './symbols/useSymbolTags';
export { keepTickers } from './tickers/keptTickers';
export { latestTicker } from './tickers/latestTicker';
export type { FullTicker, Ticker } from './tickers/Ticker';
export { turnoverOf } from './tickers/turnoverOf';
export { useFollowedTickers, useFullTicker, useTicker } from './tickers/useTicker';
