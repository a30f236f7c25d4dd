export {
  type CompletePosition,
  contractIdOf,
  type FuturesPosition,
  holdingOf,
  isCompletePosition,
  type MarginMode,
  marginModeCode,
  type PositionSplitMode,
  readMarginMode,
  readOrderSplitMode,
  sideOf,
  symbolOfContract,
} from './FuturesPosition';
export {
  type FuturesUserConfig,
  leverageOf,
  maxContractLeverage,
  type PositionMode,
  positionLimitAtLeverage,
  positionLimitOf,
} from './FuturesUserConfig';
export { marginModeTextKey, positionModeTextKey } from './modeTextKeys';
export { type PnlPriceBasis, setPnlPriceBasis, usePnlPriceBasis } from './pnlPriceBasis';
export { adjustMarginAction, type PositionChange, positionActionKey } from './positionActions';
export { countPositions, positionList, useFuturesPositions } from './positions';
export {
  type ContractAndSide,
  checkClosed,
  closingTitle,
  openPositionsPage,
  type ShownPosition,
  toShownPosition,
} from './positions.lookUp';
export {
  type ConfirmableOrder,
  isFormOnLeft,
  keepsQuantity,
  orderConfirmations,
  orderSound,
  orderVibration,
  setOrderUnit,
  setTimeInForce,
  TIMES_IN_FORCE,
  type TimeInForce,
  useOrderUnit,
  useTimeInForce,
} from './preferences';
export {
  changeGeneralSettingsAction,
  changeLeverageAction,
  changeMarginModeAction,
  LEAD_TRADER_ERROR_CODE,
  marginModeKey,
  type SettingsChange,
  setPositionUnitAction,
} from './settingsActions';
export {
  type Contract,
  DEFAULT_FEE_RATES,
  type FeeRates,
  futuresQueries,
  type PositionUnit,
  reloadConfigs,
  tiersOf,
  updateCachedConfigs,
  updateCachedPositionUnit,
  useContractLadder,
  useFeeRates,
  useFuturesConfig,
  usePositionUnit,
} from './settingsQueries';
export {
  type ShownSize,
  separatePositionSize,
  separatePositionText,
  sizeText,
  toShownSize,
} from './shownSize';
export {
  currentFuturesSymbol,
  FUTURES_QUOTES,
  type FuturesQuote,
  onFuturesSymbolChange,
  selectFuturesQuote,
  selectFuturesSymbol,
  useLatestContract,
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
