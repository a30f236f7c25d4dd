import { type MarginMode, marginModeCode } from '@/data/futures/account';
import type { TriggerDirection } from '@/lib/futures';

/**
 * Money that pays for a new position: the user's own, a trading bonus, or trial funds together with
 * the user's own.
 */
export type MarginSource = 'PRINCIPAL_ONLY' | 'TRADING_BONUS' | 'TRIAL_AND_PRINCIPAL';

/** Order to place. Prices and amounts are decimal strings. */
export interface FuturesOrderRequest {
  readonly contractId: number;
  readonly marginMode: MarginMode;
  readonly leverage: number;
  /** Whether the order opens a position. Otherwise it closes one. */
  readonly open: boolean;
  /**
   * Whether an order with `open: true` only reduces the position on the other side, as in one-way
   * mode. Not sent to the exchange.
   */
  readonly onlyReduces?: boolean;
  /** A buy order opens a long position, or closes a short one. */
  readonly buy: boolean;
  /** One of `OrderTypeCode`. */
  readonly type: number;
  /** Null for a market order. */
  readonly price: string | null;
  /**
   * In contracts. For a market order that opens a position, the value in the quote coin (see
   * `orderVolume`).
   */
  readonly volume: string;
  /**
   * Number of contracts, if the user has entered coins. Needed for titles when `volume` is a value.
   * Not sent to the exchange.
   */
  readonly contracts?: string | undefined;
  /** Separate position that the order adds to or closes. */
  readonly positionId?: string;
  /** 2 for orders that close a position and for trading plans of the assistant, otherwise 1. */
  readonly orderUnit?: number;
  /** Only for planned orders: market price that triggers the order. */
  readonly triggerPrice?: string | null;
  /**
   * Direction in which the price must move to reach `triggerPrice`, as displayed to the user. Not
   * sent to the exchange.
   */
  readonly waitsFor?: TriggerDirection | null;
  /** Unit in which the user has entered the quantity: 1 for coins, 2 for cost, 3 for value. */
  readonly orderUnitType?: number;
  readonly marginSource?: MarginSource | null;
  /**
   * Take profit and stop loss for the new position. Null if the user has set none, undefined if the
   * order can't have any.
   */
  readonly takeProfit?: string | null | undefined;
  readonly stopLoss?: string | null | undefined;
  /** Number of contracts that the take profit and stop loss cover, if that is only a part. */
  readonly targetVolume?: number | null;
}

/**
 * Returns whether the order may open a position. An order with `open: true` may also just reduce
 * one.
 */
export const opensPosition = ({ open, onlyReduces = false }: FuturesOrderRequest) =>
  open && !onlyReduces;

/**
 * Returns the request body for `/futures/api/order/order_create`. The exchange expects the fields
 * in this sequence.
 */
export function orderBody(request: FuturesOrderRequest) {
  const { open, positionId, marginSource, orderUnitType, targetVolume } = request;
  const triggerPrice = request.triggerPrice || null;
  const takeProfit = request.takeProfit || null;
  const stopLoss = request.stopLoss || null;
  const hasTargets = takeProfit !== null || stopLoss !== null;
  return {
    contractId: request.contractId,
    positionType: marginModeCode(request.marginMode),
    ...(positionId && { positionId }),
    open: open ? 'OPEN' : 'CLOSE',
    side: request.buy ? 'BUY' : 'SELL',
    leverageLevel: request.leverage,
    price: Number(request.price ?? 0),
    volume: request.volume,
    ...(open && marginSource && { marginSource }),
    orderUnit: request.orderUnit ?? 1,
    ...(orderUnitType && { orderUnitType }),
    triggerPrice,
    type: request.type,
    isConditionOrder: triggerPrice !== null,
    isOto: hasTargets,
    ...(open && hasTargets && { isBatch: targetVolume ? 1 : 0 }),
    ...(open && hasTargets && targetVolume && { tpslVolume: targetVolume }),
    // Both targets are market orders (type 2), which have no price.
    takerProfitTrigger: takeProfit,
    takerProfitPrice: 0,
    takerProfitType: 2,
    stopLossTrigger: stopLoss,
    stopLossPrice: 0,
    stopLossType: 2,
    isCheckLiq: 1,
  };
}
