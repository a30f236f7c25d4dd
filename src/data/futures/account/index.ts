export { movingMargin, type PositionChange, positionKey } from './changePositions';
export {
  editLeverage,
  editMarginMode,
  editPageConfig,
  editPositionUnit,
  LEAD_TRADER,
  marginModeKey,
  type SettingsChange,
} from './changeSettings';
export {
  codeOfMargin,
  contractIdOf,
  type FuturesPosition,
  holdingOf,
  isWholePosition,
  type MarginMode,
  type PositionSplitMode,
  readMarginMode,
  readOrderSplitMode,
  sideOf,
  symbolOf,
  type WholePosition,
} from './FuturesPosition';
export {
  ceilingAtLeverage,
  ceilingOf,
  type FuturesUserConfig,
  leverageOf,
  mostLeverageOf,
  type PositionMode,
} from './FuturesUserConfig';
export { marginModeWord, positionModeWord } from './modeWords';
export { countPositions, positionList, useFuturesPositions } from './positions';
export {
  closingTitle,
  openPositions,
  type Place,
  type ShownPosition,
  seenClosed,
  shownPosition,
} from './positions.lookUp';
export {
  type ConfirmedOrder,
  chooseOrderStrategy,
  chooseOrderUnit,
  isFormAtStart,
  keepsQuantity,
  type OrderStrategy,
  orderConfirmations,
  orderSound,
  orderVibration,
  STRATEGIES,
  useOrderStrategy,
  useOrderUnit,
} from './preferences';
export { choosePnlPriceBasis, type PnlPriceBasis, usePnlPriceBasis } from './profitPrice';
export {
  type Contract,
  type FeeRates,
  futuresQueries,
  type PositionUnit,
  reloadConfigs,
  tiersOf,
  USUAL_FEE_RATES,
  updateConfigs,
  updatePositionUnit,
  useContractLadder,
  useFeeRates,
  useFuturesConfig,
  usePositionUnit,
} from './settingsQueries';
export { type ShownSize, separateSize, separateText, sizeOf, sizeText } from './shownSize';
export {
  chooseFuturesQuote,
  chooseFuturesSymbol,
  currentFuturesSymbol,
  FUTURES_QUOTES,
  type FuturesQuote,
  onFuturesSymbolChange,
  usePresentContract,
  useTradedContract,
} from './tradedContract';
export { type FuturesMoney, futuresMoneyOf, useFuturesMoney } from './useFuturesMoney';
export {
  reloadFuturesBalance,
  useLiveFuturesAccount,
} from './useLiveFuturesAccount';
export {
  type MarginAccount,
  useMarginRatio,
  useMarkPrice,
  useOwnMarginAccount,
  usePositionProfit,
  useTotalProfit,
} from './usePositionFigures';
