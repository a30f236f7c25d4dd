export {
  adviseTrade,
  liquidationDistance,
  type RiskLevel,
  riskLevel,
  riskPercent,
  weightOf,
} from './advising';
export { exceedsAvailable } from './lowerLeverage';
export {
  type AdvisedContract,
  contractPrice,
  isGarbled,
  readAmount,
  readCount,
  readFigure,
  readId,
  readPart,
  readSide,
  readWhole,
} from './reading';
export {
  addedContracts,
  heldContracts,
  isAsAdvised,
  isOrderable,
  leverageAfter,
  reducedContracts,
} from './rebalancing';
export { planOrder, readTradePlan, type TradePlan } from './TradePlan';
