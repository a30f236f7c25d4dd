import { codeOfMargin, type MarginMode } from '@/data/futures/account';
import type { Way } from '@/lib/futures';

/** Whose money a new position is opened with. */
export type MarginSource = 'PRINCIPAL_ONLY' | 'TRADING_BONUS' | 'TRIAL_AND_PRINCIPAL';

/** One order to place. Prices and amounts are decimal texts. */
export interface FuturesOrderRequest {
  readonly contractId: number;
  readonly marginMode: MarginMode;
  readonly leverage: number;
  /** False closes. */
  readonly open: boolean;
  /** In one-way mode: it names itself an opening one, but only takes from a position. It isn't sent. */
  readonly onlyEnds?: boolean;
  /** Buying opens a long position, or closes a short one. */
  readonly buy: boolean;
  /** One of `OrderCode`. */
  readonly type: number;
  /** Null at market. */
  readonly price: string | null;
  /** In contracts; an opening order at market has its value in the quote coin: `orderVolume`. */
  readonly volume: string;
  /** Where that is a value, but the user has entered coins: their contracts. It isn't sent. */
  readonly contracts?: string | undefined;
  /** For one position only. */
  readonly positionId?: string;
  /** 2 for what is taken from a position, else 1. */
  readonly orderUnit?: number;
  /** For a planned order: it waits for this price. */
  readonly triggerPrice?: string | null;
  /** Where the market has to go for that, as the user has read it. It isn't sent. */
  readonly waitsFor?: Way | null;
  /** How the quantity was entered: 1 in coins, 2 as cost, 3 as value. */
  readonly orderUnitType?: number;
  readonly marginSource?: MarginSource | null;
  /** Targets that an opening order takes along: null where it could, and the user wants none. */
  readonly takeProfit?: string | null | undefined;
  readonly stopLoss?: string | null | undefined;
  /** In contracts, where the targets are for a part only. */
  readonly targetVolume?: number | null;
}

/** Whether any of it may open a position, whatever it names itself. */
export const opensPosition = ({ open, onlyEnds = false }: FuturesOrderRequest) => open && !onlyEnds;

/** What "/futures/api/order/order_create" takes, to the letter. */
export function orderBody(request: FuturesOrderRequest) {
  const { open, positionId, marginSource, orderUnitType, targetVolume } = request;
  const triggerPrice = request.triggerPrice || null;
  const takeProfit = request.takeProfit || null;
  const stopLoss = request.stopLoss || null;
  const hasTargets = takeProfit !== null || stopLoss !== null;
  return {
    contractId: request.contractId,
    positionType: codeOfMargin(request.marginMode),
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
    takerProfitTrigger: takeProfit,
    takerProfitPrice: 0,
    takerProfitType: 2,
    stopLossTrigger: stopLoss,
    stopLossPrice: 0,
    stopLossType: 2,
    isCheckLiq: 1,
  };
}
