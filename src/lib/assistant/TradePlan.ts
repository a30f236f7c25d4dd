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
  /** In the quote coin. */
  readonly margin: NullableDecimal;
  /** Size in coins. Only used if there is no `margin`. */
  readonly size: NullableDecimal;
  readonly takeProfit: NullableDecimal;
  readonly stopLoss: NullableDecimal;
  readonly maxLoss: NullableDecimal;
  /** Possible profit divided by the possible loss. */
  readonly rValue: NullableDecimal;
  /**
   * Whether a value that the order needs was sent but can't be read. Such a plan must not be
   * ordered.
   */
  readonly isGarbled: boolean;
}

const LEVERAGE_FIELDS = { leverageLevel: readCount, leverage_level: readCount } as const;

const ORDER_FIELDS = {
  ...LEVERAGE_FIELDS,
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
  ...ORDER_FIELDS,
  direction: readSide,
  max_loss_amount: readDecimal,
  r_value: readDecimal,
});

export const readTradePlan: Reader<TradePlan> = (value) => {
  const fields = readFields(value);
  const rawFields = dictionary(anything)(value);
  return {
    side: fields.direction,
    price: fields.entry_price ?? fields.entry_min ?? fields.entry_max,
    leverage:
      fields.leverageLevel ??
      fields.leverage_level ??
      (hasUnreadableValue(rawFields, LEVERAGE_FIELDS) ? null : 1),
    margin: fields.suggested_position_value,
    size: fields.suggested_position_size,
    takeProfit: fields.take_profit_1 ?? fields.take_profit,
    stopLoss: fields.stop_loss,
    maxLoss: fields.max_loss_amount?.abs() ?? null,
    rValue: fields.r_value,
    isGarbled: hasUnreadableValue(rawFields, ORDER_FIELDS),
  };
};

/** Returns the order for a plan: a limit order for whole contracts. */
export function calculateAdvisedOrder(plan: TradePlan, contract: AdvisedContract) {
  const { side, leverage, margin, size } = plan;
  const price = roundContractPrice(plan.price, contract);
  const leverageDecimal = leverage === null ? null : new Decimal(leverage);
  const coins = margin ? typedToCoins(margin, 'cost', price, leverageDecimal) : size;
  return {
    side,
    price,
    leverage,
    contracts: coinsToContracts(coins, contract.multiplier),
    takeProfit: roundContractPrice(plan.takeProfit, contract),
    stopLoss: roundContractPrice(plan.stopLoss, contract),
  };
}
