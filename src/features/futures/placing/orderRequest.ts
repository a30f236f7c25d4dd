import { leverageOf, type TimeInForce } from '@/data/futures/account';
import { type FuturesOrderRequest, marginSourceOf, OrderTypeCode } from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  type AmountUnit,
  coinsToContracts,
  type NullableDecimal,
  orderVolume,
  triggerDirection,
} from '@/lib/futures';
import {
  canHaveTargets,
  type FuturesOrderForm,
  isAtBestPrice,
  isAtMarket,
  type TargetForm,
} from '../form/FuturesOrderForm';
import { isOnlyClosing, type OrderConditions, type OrderPlan } from '../form/orderPlan';

const TIME_IN_FORCE_CODES: Readonly<Record<TimeInForce, number>> = {
  GTC: OrderTypeCode.goodTillCancelled,
  IOC: OrderTypeCode.immediateOrCancel,
  FOK: OrderTypeCode.fillOrKill,
  'Post Only': OrderTypeCode.postOnly,
};
const UNIT_CODES: Readonly<Record<AmountUnit, number>> = { coins: 1, cost: 2, value: 3 };

/**
 * Returns the time in force to send. A Post Only order at the best opposite price would always be
 * cancelled, so it is sent as GTC.
 */
export const timeInForceOf = (form: FuturesOrderForm, selected: TimeInForce): TimeInForce =>
  isAtBestPrice(form) && selected === 'Post Only' ? 'GTC' : selected;

/** Returns how many contracts the targets close: the typed coins, or a percentage of the order. */
export function targetVolumeOf(
  { quantity, ratio }: TargetForm,
  orderedContracts: NullableDecimal,
  contract: MarketSymbol<'future'>,
): NullableDecimal {
  const typed = tryParseDecimal(quantity);
  return coinsToContracts(
    typed ?? orderedContracts?.times(ratio).div(100),
    typed ? new Decimal(contract.multiplier) : new Decimal(1),
  );
}

/**
 * Returns whether to send the order as a closing one. In one-way mode, that applies to market
 * orders that only close a position.
 *
 * Sent as an opening order, it would contain a value instead of a number of contracts. The exchange
 * would convert that at its own price, and could leave a small rest or open the opposite side.
 */
const isSentAsClosing = (
  form: FuturesOrderForm,
  plan: OrderPlan,
  { config, positions }: OrderConditions,
) => {
  const { closable, hasSeparatePositions } = positions[plan.side === 'long' ? 'short' : 'long'];
  // Only an opening order can use contracts that other closing orders have reserved.
  const canCloseAll =
    !hasSeparatePositions && plan.quantity !== null && closable?.gte(plan.quantity) === true;
  return (
    form.type === 'market' &&
    isOnlyClosing(plan) &&
    config.mergeSplitFlag === 'merged' &&
    canCloseAll
  );
};

/** Returns null if something that the order needs is unknown. */
export function createOrderRequest(
  form: FuturesOrderForm,
  plan: OrderPlan,
  conditions: OrderConditions,
): FuturesOrderRequest | null {
  const {
    contract,
    config,
    unit,
    timeInForce: strategy,
    prices,
    funds = null,
    isBonusAllowed = false,
  } = conditions;
  const { buys, contracts, price } = plan;
  const closes = isSentAsClosing(form, plan, conditions);
  const opens = plan.opens && !closes;
  const atMarket = isAtMarket(form);
  const volume = orderVolume(contracts, opens && atMarket, new Decimal(contract.multiplier), price);
  if (!volume || (!price && !atMarket)) return null;
  const mayHaveTargets = opens && canHaveTargets(form);
  const targets = mayHaveTargets ? form.targets : null;
  // Null if the user has set no targets, undefined if the order can't have any.
  const emptyTarget = mayHaveTargets ? null : undefined;
  return {
    contractId: contract.record.id,
    marginMode: config.marginModel,
    // Closing orders contain the leverage of the position.
    leverage: closes ? leverageOf(config, buys ? 'short' : 'long') : plan.leverage,
    open: opens,
    onlyReduces: isOnlyClosing(plan),
    buy: buys,
    type: atMarket ? OrderTypeCode.market : TIME_IN_FORCE_CODES[timeInForceOf(form, strategy)],
    price: atMarket ? null : (price?.toString() ?? null),
    volume: volume.toString(),
    contracts: unit === 'coins' ? contracts?.toString() : undefined,
    orderUnitType: UNIT_CODES[unit],
    ...(form.type === 'trigger' && {
      triggerPrice: form.triggerPrice,
      waitsFor: triggerDirection(tryParseDecimal(form.triggerPrice), prices.last),
    }),
    // Orders that only close a position don't use the bonus: its terms could prevent the user from
    // closing.
    marginSource: plan.opens ? marginSourceOf(funds, isBonusAllowed && !isOnlyClosing(plan)) : null,
    takeProfit: targets?.takeProfit ?? emptyTarget,
    stopLoss: targets?.stopLoss ?? emptyTarget,
    targetVolume: targets?.isPart
      ? (targetVolumeOf(targets, contracts, contract)?.toNumber() ?? null)
      : null,
  };
}
