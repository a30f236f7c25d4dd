import { Decimal } from '../decimal';
import { contractsIn, type Figure, type Side, typedCoins } from '../futures';
import { anything, dictionary, type Reader, record } from '../read';
import {
  type AdvisedContract,
  contractPrice,
  isGarbled,
  readAmount,
  readCount,
  readFigure,
  readSide,
} from './reading';

/** A position that the assistant advises to open. What it doesn't tell is null. */
export interface TradePlan {
  readonly side: Side | null;
  readonly price: Figure;
  /** 1 where none was sent, null where it can't be read. */
  readonly leverage: number | null;
  /** The margin, in the quote coin. */
  readonly value: Figure;
  /** In coins. It counts where there is no value. */
  readonly size: Figure;
  readonly takeProfit: Figure;
  readonly stopLoss: Figure;
  readonly maxLoss: Figure;
  readonly rValue: Figure;
  /** Something that belongs to its order can't be read. */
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
  max_loss_amount: readFigure,
  r_value: readFigure,
});

export const readTradePlan: Reader<TradePlan> = (value) => {
  const sent = readFields(value);
  const written = dictionary(anything)(value);
  return {
    side: sent.direction,
    price: sent.entry_price ?? sent.entry_min ?? sent.entry_max,
    leverage:
      sent.leverageLevel ?? sent.leverage_level ?? (isGarbled(written, LEVERAGE) ? null : 1),
    value: sent.suggested_position_value,
    size: sent.suggested_position_size,
    takeProfit: sent.take_profit_1 ?? sent.take_profit,
    stopLoss: sent.stop_loss,
    maxLoss: sent.max_loss_amount?.abs() ?? null,
    rValue: sent.r_value,
    isGarbled: isGarbled(written, ORDERED),
  };
};

/** What goes out for a plan: one limit order for whole contracts. */
export function planOrder(plan: TradePlan, contract: AdvisedContract) {
  const { side, leverage, value, size } = plan;
  const price = contractPrice(plan.price, contract);
  const levels = leverage === null ? null : new Decimal(leverage);
  const coins = value ? typedCoins(value, 'cost', price, levels) : size;
  return {
    side,
    price,
    leverage,
    contracts: contractsIn(coins, contract.multiplier),
    takeProfit: contractPrice(plan.takeProfit, contract),
    stopLoss: contractPrice(plan.stopLoss, contract),
  };
}
