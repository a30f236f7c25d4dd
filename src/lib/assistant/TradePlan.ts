import { Decimal } from '../decimal';
import { coinsToContracts, type NullableDecimal, type Side, typedToCoins } from '../futures';
import { anything, dictionary, type Reader, record } from '../read';
import {
  type AdvisedContract,
  hasUnreadableValue,
  readAmount,
  readCount,
  readDecimal,
  readSide,
  roundContractPrice,
} from './adviceReaders';

/** Position that the assistant advises to open. Unknown values are null. */
export interface TradePlan {
  readonly side: Side | null;
  readonly price: NullableDecimal;
  /** 1 if the assistant sent none, null if it can't be read. */
  readonly leverage: number | null;
  /** Margin in the quote coin. */
  readonly value: NullableDecimal;
  /** Size in coins. Only used if there is no `value`. */
  readonly size: NullableDecimal;
  readonly takeProfit: NullableDecimal;
  readonly stopLoss: NullableDecimal;
  readonly maxLoss: NullableDecimal;
  readonly rValue: NullableDecimal;
  /**
   * Whether a value that the order needs was sent but can't be read. Such a plan must not be
   * ordered.
   */
  readonly isGarbled: boolean;
}

const LEVERAGE = { leverageLevel: readCount, leverage_level: readCount } as const;

const ORDERED = {
  ...LEVERAGE,
  entry_price: readAmount,
  entry_min: readAmount,
  entry_max: readAmount,
  suggested_position_value: readAmount,
  suggested_position_size: readAmount,
  take_profit_1: readAmount,
  take_profit: readAmount,
  stop_loss: readAmount,
} as const;

const readFields = record({
  ...ORDERED,
  direction: readSide,
  max_loss_amount: readDecimal,
  r_value: readDecimal,
});

export const readTradePlan: Reader<TradePlan> = (value) => {
  const sent = readFields(value);
  const written = dictionary(anything)(value);
  return {
    side: sent.direction,
    price: sent.entry_price ?? sent.entry_min ?? sent.entry_max,
    leverage:
      sent.leverageLevel ??
      sent.leverage_level ??
      (hasUnreadableValue(written, LEVERAGE) ? null : 1),
    value: sent.suggested_position_value,
    size: sent.suggested_position_size,
    takeProfit: sent.take_profit_1 ?? sent.take_profit,
    stopLoss: sent.stop_loss,
    maxLoss: sent.max_loss_amount?.abs() ?? null,
    rValue: sent.r_value,
    isGarbled: hasUnreadableValue(written, ORDERED),
  };
};

/** Returns the order for a plan: a limit order for whole contracts. */
export function calculateOrder(plan: TradePlan, contract: AdvisedContract) {
  const { side, leverage, value, size } = plan;
  const price = roundContractPrice(plan.price, contract);
  const levels = leverage === null ? null : new Decimal(leverage);
  const coins = value ? typedToCoins(value, 'cost', price, levels) : size;
  return {
    side,
    price,
    leverage,
    contracts: coinsToContracts(coins, contract.multiplier),
    takeProfit: roundContractPrice(plan.takeProfit, contract),
    stopLoss: roundContractPrice(plan.stopLoss, contract),
  };
}
