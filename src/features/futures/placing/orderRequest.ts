import { leverageOf, type OrderStrategy } from '@/data/futures/account';
import { type FuturesOrderRequest, marginSourceOf, OrderCode } from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsIn, type EntryUnit, type Figure, orderVolume, wayTo } from '@/lib/futures';
import {
  type FuturesOrderForm,
  isAtBestPrice,
  isAtMarket,
  type TargetForm,
  takesTargets,
} from '../form/FuturesOrderForm';
import { type OrderPlan, type OrderSetting, onlyEnds } from '../form/orderPlan';

const STRATEGY_CODES: Readonly<Record<OrderStrategy, number>> = {
  GTC: OrderCode.goodTillCancelled,
  IOC: OrderCode.immediateOrCancel,
  FOK: OrderCode.fillOrKill,
  'Post Only': OrderCode.postOnly,
};
const UNIT_CODES: Readonly<Record<EntryUnit, number>> = { coins: 1, cost: 2, value: 3 };

/** At the best price of the other side every order takes: one that may only make would never stand. */
export const strategyOf = (form: FuturesOrderForm, chosen: OrderStrategy): OrderStrategy =>
  isAtBestPrice(form) && chosen === 'Post Only' ? 'GTC' : chosen;

/** The contracts that targets for a part cover: typed in coins, or a share of the order. */
export function targetContracts(
  { quantity, ratio }: TargetForm,
  ordered: Figure,
  contract: MarketSymbol<'future'>,
): Figure {
  const typed = tryParseDecimal(quantity);
  return contractsIn(
    typed ?? ordered?.times(ratio).div(100),
    typed ? new Decimal(contract.multiplier) : new Decimal(1),
  );
}

/**
 * In one-way mode, an order at market that only takes from a position names its contracts, as one that closes.
 * Of a value the exchange would make contracts by its own price: some would stay, or open the other side.
 */
const onlyCloses = (form: FuturesOrderForm, plan: OrderPlan, { config, held }: OrderSetting) => {
  const { closable, isApart } = held[plan.side === 'long' ? 'short' : 'long'];
  // What waits to close the position makes way for an opening order only.
  const isFree = !isApart && plan.quantity !== null && closable?.gte(plan.quantity) === true;
  return form.type === 'market' && onlyEnds(plan) && config.mergeSplitFlag === 'merged' && isFree;
};

/** Null while something that belongs into the order isn't known. */
export function requestOf(
  form: FuturesOrderForm,
  plan: OrderPlan,
  setting: OrderSetting,
): FuturesOrderRequest | null {
  const {
    contract,
    config,
    unit,
    strategy,
    prices,
    funds = null,
    isBonusWelcome = false,
  } = setting;
  const { buys, contracts, price } = plan;
  const closes = onlyCloses(form, plan, setting);
  const opens = plan.opens && !closes;
  const atMarket = isAtMarket(form);
  const volume = orderVolume(contracts, opens && atMarket, new Decimal(contract.multiplier), price);
  if (!volume || (!price && !atMarket)) return null;
  const mayHaveTargets = opens && takesTargets(form);
  const targets = mayHaveTargets ? form.targets : null;
  const none = mayHaveTargets ? null : undefined;
  return {
    contractId: contract.record.id,
    marginMode: config.marginModel,
    // What closes names that of the position.
    leverage: closes ? leverageOf(config, buys ? 'short' : 'long') : plan.leverage,
    open: opens,
    onlyEnds: onlyEnds(plan),
    buy: buys,
    type: atMarket ? OrderCode.market : STRATEGY_CODES[strategyOf(form, strategy)],
    price: atMarket ? null : (price?.toString() ?? null),
    volume: volume.toString(),
    contracts: unit === 'coins' ? contracts?.toString() : undefined,
    orderUnitType: UNIT_CODES[unit],
    ...(form.type === 'trigger' && {
      triggerPrice: form.triggerPrice,
      waitsFor: wayTo(tryParseDecimal(form.triggerPrice), prices.last),
    }),
    // A bonus has terms, which mustn't keep anybody in a position.
    marginSource: plan.opens ? marginSourceOf(funds, isBonusWelcome && !onlyEnds(plan)) : null,
    takeProfit: targets?.takeProfit ?? none,
    stopLoss: targets?.stopLoss ?? none,
    targetVolume: targets?.isPart
      ? (targetContracts(targets, contracts, contract)?.toNumber() ?? null)
      : null,
  };
}
