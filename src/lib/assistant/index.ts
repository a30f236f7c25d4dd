export {
  type AdvisedContract,
  hasUnreadableValue,
  readAmount,
  readCount,
  readDecimal,
  readFraction,
  readId,
  readSide,
  readWholePercent,
  roundContractPrice,
} from './adviceReaders';
export { exceedsAvailableMargin } from './exceedsAvailableMargin';
export {
  changeLeverageOfSide,
  contractsOfPosition,
  contractsToAdd,
  contractsToReduce,
  hasAdvisedSize,
  isOrderable,
} from './rebalancing';
export { calculateAdvisedOrder, readTradePlan, type TradePlan } from './TradePlan';
export {
  calculateTradeSize,
  equityShareOf,
  liquidationDistance,
  type RiskLevel,
  riskLevel,
  riskPercent,
} from './tradeRisk';
