import type { Contract } from '@/data/futures/account';
import type { FuturesOrderRequest } from '@/data/futures/orders';
import { type AdvisedContract, planOrder, type TradePlan } from '@/lib/assistant';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { type Figure, whenKnown } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { advisedContract } from '../advisedContract';

const NONE = '--';
const MONEY_PLACES = 2;

interface OrderFigures {
  readonly price: Figure;
  readonly leverage: number | null;
  readonly contracts: Figure;
  readonly takeProfit: Figure;
  readonly stopLoss: Figure;
}

/** What the stop loss at its price would cost. */
const lossOf = ({ price, stopLoss, contracts }: OrderFigures, { multiplier }: Contract): Figure =>
  whenKnown({ price, stopLoss, contracts }, (known) =>
    known.price.minus(known.stopLoss).abs().times(known.contracts).times(multiplier),
  );

const lossText = (loss: Figure, quote = '') =>
  loss ? `-${formatDecimal(loss, MONEY_PLACES, { mode: 'ceil' })} ${quote}`.trim() : NONE;

function figureTexts(order: OrderFigures, contract: Contract | undefined) {
  const price = (figure: Figure) =>
    figure ? formatDecimal(figure, contract?.pricePrecision) : NONE;
  const coins = contract && order.contracts?.times(contract.multiplier);
  return {
    price: price(order.price),
    leverage: order.leverage ? `${order.leverage}X` : NONE,
    position: coins ? `${formatDecimal(coins, contract.quantityPrecision)} ${contract.base}` : NONE,
    takeProfit: price(order.takeProfit),
    stopLoss: price(order.stopLoss),
  };
}

/** Without its contract a plan is shown as it came, and can't be counted. */
const UNKNOWN: AdvisedContract = { multiplier: new Decimal(0), pricePlaces: undefined };

export function planTexts(plan: TradePlan, contract: Contract | undefined) {
  const order = planOrder(plan, contract ? advisedContract(contract) : UNKNOWN);
  const loss = (contract && lossOf(order, contract)) ?? plan.maxLoss;
  return { ...figureTexts(order, contract), loss: lossText(loss, contract?.quote) };
}

/** The same of an order that is about to leave, read from what will be sent. */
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
