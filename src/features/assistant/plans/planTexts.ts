import type { Contract } from '@/data/futures/account';
import type { FuturesOrderRequest } from '@/data/futures/orders';
import { type AdvisedContract, calculateAdvisedOrder, type TradePlan } from '@/lib/assistant';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { type NullableDecimal, whenKnown } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { toAdvisedContract } from '../toAdvisedContract';

const NO_VALUE = '--';
const MONEY_DECIMALS = 2;

interface OrderFigures {
  readonly price: NullableDecimal;
  readonly leverage: number | null;
  readonly contracts: NullableDecimal;
  readonly takeProfit: NullableDecimal;
  readonly stopLoss: NullableDecimal;
}

/** Returns the loss if the position is closed at the stop loss price. */
const lossOf = (
  { price, stopLoss, contracts }: OrderFigures,
  { multiplier }: Contract,
): NullableDecimal =>
  whenKnown({ price, stopLoss, contracts }, (values) =>
    values.price.minus(values.stopLoss).abs().times(values.contracts).times(multiplier),
  );

const lossText = (loss: NullableDecimal, quote = '') =>
  loss ? `-${formatDecimal(loss, MONEY_DECIMALS, { mode: 'ceil' })} ${quote}`.trim() : NO_VALUE;

function figureTexts(order: OrderFigures, contract: Contract | undefined) {
  const priceText = (figure: NullableDecimal) =>
    figure ? formatDecimal(figure, contract?.pricePrecision) : NO_VALUE;
  const coins = contract && order.contracts?.times(contract.multiplier);
  return {
    price: priceText(order.price),
    leverage: order.leverage ? `${order.leverage}X` : NO_VALUE,
    position: coins
      ? `${formatDecimal(coins, contract.quantityPrecision)} ${contract.base}`
      : NO_VALUE,
    takeProfit: priceText(order.takeProfit),
    stopLoss: priceText(order.stopLoss),
  };
}

/**
 * Used if the contract is unknown. The plan's figures are then displayed as received, and the
 * number of contracts can't be calculated.
 */
const UNKNOWN_CONTRACT: AdvisedContract = { multiplier: new Decimal(0), priceDecimals: undefined };

export function planTexts(plan: TradePlan, contract: Contract | undefined) {
  const order = calculateAdvisedOrder(
    plan,
    contract ? toAdvisedContract(contract) : UNKNOWN_CONTRACT,
  );
  const loss = (contract && lossOf(order, contract)) ?? plan.maxLoss;
  return { ...figureTexts(order, contract), loss: lossText(loss, contract?.quote) };
}

/** Like `planTexts`, but for the request itself, so that the user sees what will be sent. */
export function requestTexts(request: FuturesOrderRequest, contract: Contract) {
  const order = {
    price: tryParseDecimal(request.price),
    leverage: request.leverage,
    contracts: tryParseDecimal(request.volume),
    takeProfit: tryParseDecimal(request.takeProfit),
    stopLoss: tryParseDecimal(request.stopLoss),
  };
  return {
    ...figureTexts(order, contract),
    loss: lossText(lossOf(order, contract), contract.quote),
  };
}
