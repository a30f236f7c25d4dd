import {
  DEFAULT_FEE_RATES,
  type FeeRates,
  type FuturesUserConfig,
  leverageOf,
  positionLimitOf,
  type TimeInForce,
} from '@/data/futures/account';
import type { BonusFunds } from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { Decimal, decimalSetScale, maxDecimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import {
  type AmountUnit,
  coinsToContracts,
  contractsToCoins,
  feeOf,
  forecastCrossLiquidation,
  forecastIsolatedLiquidation,
  hideUnrealisticForecast,
  keepRateOfTier,
  type LiquidationPrice,
  marginOf,
  maxOpenableCoins,
  type NullableDecimal,
  type OrderPrices,
  orderPrice,
  percentOfMax,
  type RiskTier,
  roomToOpen,
  type Side,
  splitOneWayOrder,
  typedToCoins,
  whenKnown,
} from '@/lib/futures';
import { type FuturesOrderForm, isAtBestPrice, isAtMarket } from './FuturesOrderForm';

/** The user's positions on one side of the contract, in coins. */
export interface SidePositions {
  readonly quantity: NullableDecimal;
  /** Excludes separate positions. */
  readonly closable: NullableDecimal;
  /**
   * Whether some of the positions are separate, such as those paid by a bonus. They can only be
   * closed by their ID.
   */
  readonly hasSeparatePositions?: boolean;
}

/** Everything that an order's figures depend on, apart from the form. Unknown values are null. */
export interface OrderConditions {
  readonly contract: MarketSymbol<'future'>;
  readonly config: FuturesUserConfig;
  readonly unit: AmountUnit;
  readonly timeInForce: TimeInForce;
  readonly prices: Omit<OrderPrices, 'limit' | 'trigger'>;
  readonly markPrice: NullableDecimal;
  /** Money available as margin, including the bonus if the user has chosen to use it. */
  readonly available: NullableDecimal;
  /** Bonus and own money that pay for new positions; null if only own money does. */
  readonly funds?: BonusFunds | null;
  /** Whether the user allows a bonus to pay, and it is known whether they have one. */
  readonly isBonusAllowed?: boolean;
  /** Money that backs cross positions. */
  readonly balance: NullableDecimal;
  /** Part of `balance` that the positions in the same margin coin require. */
  readonly reservedMargin: NullableDecimal;
  readonly positions: Readonly<Record<Side, SidePositions>>;
  /** Coins in open orders that will open positions. */
  readonly openingOrders: NullableDecimal;
  readonly feeRates: FeeRates | null;
  readonly tiers: readonly RiskTier[];
}

/**
 * Order that the buy or the sell button would place. Amounts are in coins unless stated otherwise.
 */
export interface OrderPlan {
  readonly buys: boolean;
  readonly opens: boolean;
  /** Side of the position that the order opens or closes. */
  readonly side: Side;
  readonly leverage: number;
  readonly price: NullableDecimal;
  readonly maxQuantity: NullableDecimal;
  /** Same as `maxQuantity`, in the unit that the user enters quantities in. */
  readonly maxInUnit: NullableDecimal;
  readonly contracts: NullableDecimal;
  readonly quantity: NullableDecimal;
  /**
   * Part of the quantity that closes an opposite position in one-way mode. The rest opens a new
   * one.
   */
  readonly closingQuantity: NullableDecimal;
  /** In the quote coin, like `margin` and `fee`. */
  readonly value: NullableDecimal;
  readonly margin: NullableDecimal;
  readonly fee: NullableDecimal;
  readonly liquidation: LiquidationPrice;
  readonly lacksMoney: boolean;
}

const ZERO = new Decimal(0);
const oppositeSide = (side: Side): Side => (side === 'long' ? 'short' : 'long');

const priceOf = (
  form: FuturesOrderForm,
  buys: boolean,
  { prices }: OrderConditions,
): NullableDecimal => {
  const { type, triggersMarket } = form;
  const limit = tryParseDecimal(form.price);
  const trigger = tryParseDecimal(form.triggerPrice);
  const kind =
    type === 'trigger'
      ? triggersMarket
        ? 'trigger'
        : 'limit'
      : isAtBestPrice(form)
        ? 'best'
        : type;
  const price = orderPrice(kind, buys, { ...prices, limit, trigger });
  return price?.gt(0) ? price : null;
};

/**
 * Returns the size of the opposite position, which an order in one-way mode closes first. That part
 * requires no margin.
 */
const oppositeQuantityOf = (side: Side, { config, positions }: OrderConditions): NullableDecimal =>
  config.positionModel === 'oneWay' ? positions[oppositeSide(side)].quantity : ZERO;

/**
 * Returns the higher of the user's two fee rates for opening. Uses the default rates until theirs
 * are loaded.
 */
export function openingFeeRate({ feeRates }: OrderConditions): Decimal {
  const { openTakerFee, openMakerFee } = feeRates ?? DEFAULT_FEE_RATES;
  return maxDecimal(new Decimal(openTakerFee), new Decimal(openMakerFee));
}

/** A bonus that also pays the fees must have enough left for them. */
const feeRatePaidByBonus = (conditions: OrderConditions): NullableDecimal =>
  conditions.funds?.paysFees ? openingFeeRate(conditions) : null;

function maxOpenableQuantity(
  side: Side,
  price: NullableDecimal,
  conditions: OrderConditions,
): NullableDecimal {
  const { config, available, positions, openingOrders } = conditions;
  const leverage = new Decimal(leverageOf(config, side));
  const affordable = maxOpenableCoins({
    available,
    leverage,
    price,
    feeRate: feeRatePaidByBonus(conditions),
  });
  const oppositeQuantity = oppositeQuantityOf(side, conditions);
  const room = roomToOpen({
    maxPosition: positionLimitOf(config, side),
    sameSide: positions[side].quantity,
    oppositeSide: positions[oppositeSide(side)].quantity,
    restingOrders: openingOrders,
  });
  const maxQuantity = whenKnown({ affordable, oppositeQuantity }, (values) =>
    values.affordable.plus(values.oppositeQuantity),
  );
  return maxQuantity && room ? minDecimal(maxQuantity, room) : maxQuantity;
}

/**
 * Decimals of a converted amount. More would keep the error of dividing and multiplying again, and
 * 1000 would be displayed as 999.99.
 */
const MAX_DECIMALS = 40;

function convertToUnit(
  coins: NullableDecimal,
  price: NullableDecimal,
  leverage: NullableDecimal,
  unit: AmountUnit,
): NullableDecimal {
  if (unit === 'coins') return coins;
  const value = whenKnown({ coins, price }, (values) => values.coins.times(values.price));
  const amount = unit === 'value' ? value : marginOf(value, leverage);
  return amount && decimalSetScale(amount, MAX_DECIMALS, 'round');
}

const isMoreThan = (amount: NullableDecimal, limit: NullableDecimal) =>
  amount !== null && limit !== null && amount.gt(limit);

/**
 * Returns whether the order only closes an opposite position, although it is sent as an opening
 * order (one-way mode).
 */
export const isOnlyClosing = ({ opens, closingQuantity, quantity }: OrderPlan): boolean =>
  opens && isMoreThan(closingQuantity, ZERO) && !isMoreThan(quantity, closingQuantity);

/**
 * Returns whether an order that was to close a position would now open one, or a larger one than
 * displayed before.
 */
export const opensMoreThanDisplayed = (displayed: OrderPlan, current: OrderPlan): boolean =>
  current.closingQuantity !== null &&
  !isOnlyClosing(current) &&
  (isOnlyClosing(displayed) || isMoreThan(displayed.closingQuantity, current.closingQuantity));

/**
 * Calculates an order with the formulas that the exchange uses. A percentage refers to the current
 * maximum, or to `percentageBase` if given.
 */
export function calculateOrder(
  form: FuturesOrderForm,
  buys: boolean,
  conditions: OrderConditions,
  percentageBase?: NullableDecimal,
): OrderPlan {
  const { contract, config, unit, feeRates, available, markPrice } = conditions;
  const opens = form.action === 'open';
  const side: Side = buys === opens ? 'long' : 'short';
  const leverage = leverageOf(config, side);
  const exactLeverage = new Decimal(leverage);
  const multiplier = new Decimal(contract.multiplier);
  const price = priceOf(form, buys, conditions);
  const maxQuantity = opens
    ? maxOpenableQuantity(side, price, conditions)
    : conditions.positions[side].closable;

  const enteredCoins =
    form.ratio > 0
      ? percentOfMax(percentageBase ?? maxQuantity, new Decimal(form.ratio))
      : typedToCoins(tryParseDecimal(form.quantity), unit, price, exactLeverage);
  // Converted from another unit, the quantity can slightly exceed what there is to close.
  const coins =
    !opens && enteredCoins && maxQuantity ? minDecimal(enteredCoins, maxQuantity) : enteredCoins;
  const contracts = coinsToContracts(coins, multiplier);
  const quantity = contractsToCoins(contracts, multiplier);

  const value = whenKnown({ quantity, price }, (values) => values.quantity.times(values.price));
  const split = whenKnown(
    { quantity, oppositeQuantity: oppositeQuantityOf(side, conditions) },
    (values) => splitOneWayOrder(values.quantity, values.oppositeQuantity),
  );
  const openingQuantity = split?.opens ?? null;
  const openingValue = whenKnown({ openingQuantity, price }, (values) =>
    values.openingQuantity.times(values.price),
  );
  const margin = opens ? marginOf(openingValue, exactLeverage) : ZERO;

  // If a trading bonus can't pay for the order, the user may still choose to pay with their own
  // money.
  const ownMoney = conditions.funds?.isTrading ? conditions.funds.own : null;
  const canOwnMoneyPay = ownMoney !== null && (margin?.lte(ownMoney) ?? false);

  const isTaker = isAtMarket(form);
  // An order that only closes a position is charged the closing fee.
  const isOpening = opens && !openingQuantity?.isZero();
  const rate = feeRates?.[`${isOpening ? 'open' : 'close'}${isTaker ? 'Taker' : 'Maker'}Fee`];
  const feeRate = tryParseDecimal(rate);
  const plannedPosition = {
    side,
    quantity: openingQuantity,
    price,
    keepRate: keepRateOfTier(conditions.tiers, openingValue),
    feeRate,
  };
  const forecast =
    config.marginModel === 'cross'
      ? forecastCrossLiquidation(plannedPosition, conditions.balance, conditions.reservedMargin)
      : forecastIsolatedLiquidation(plannedPosition, margin);

  return {
    buys,
    opens,
    side,
    leverage,
    price,
    maxQuantity,
    maxInUnit: convertToUnit(maxQuantity, price, exactLeverage, unit),
    contracts,
    quantity,
    closingQuantity: split?.closes ?? null,
    value,
    margin,
    fee: feeOf(value, feeRate),
    liquidation:
      opens && openingQuantity?.gt(0) ? hideUnrealisticForecast(forecast, markPrice, side) : null,
    lacksMoney: opens && isMoreThan(margin, available) && !canOwnMoneyPay,
  };
}
