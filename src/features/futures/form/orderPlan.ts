import {
  type FeeRates,
  type FuturesUserConfig,
  leverageOf,
  positionLimitOf,
  type TimeInForce,
  USUAL_FEE_RATES,
} from '@/data/futures/account';
import type { BonusFunds } from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { Decimal, decimalSetScale, maxDecimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import {
  coinsToContracts,
  contractsToCoins,
  type EntryUnit,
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
   * closed by their id.
   */
  readonly hasSeparatePositions?: boolean;
}

/** Everything that an order's figures depend on, apart from the form. Unknown values are null. */
export interface OrderSetting {
  readonly contract: MarketSymbol<'future'>;
  readonly config: FuturesUserConfig;
  readonly unit: EntryUnit;
  readonly strategy: TimeInForce;
  readonly prices: Omit<OrderPrices, 'limit' | 'trigger'>;
  readonly markPrice: NullableDecimal;
  /** Money available as margin, including the bonus if the user has chosen to use it. */
  readonly available: NullableDecimal;
  /** Bonus that pays for new positions; null if only the user's own money does. */
  readonly funds?: BonusFunds | null;
  /** Whether the user allows a bonus to pay, and it is known whether they have one. */
  readonly isBonusWelcome?: boolean;
  /** Money that backs cross positions. */
  readonly balance: NullableDecimal;
  /** Part of `balance` that the positions in the same margin coin require. */
  readonly reservedMargin: NullableDecimal;
  readonly held: Readonly<Record<Side, SidePositions>>;
  /** Coins in open orders that will open positions. */
  readonly resting: NullableDecimal;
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
  readonly most: NullableDecimal;
  /** Same as `most`, in the unit that the user enters quantities in. */
  readonly mostInUnit: NullableDecimal;
  readonly contracts: NullableDecimal;
  readonly quantity: NullableDecimal;
  /**
   * Part of the quantity that closes an opposite position in one-way mode. The rest opens a new
   * one.
   */
  readonly ends: NullableDecimal;
  /** In the quote coin, like `margin` and `fee`. */
  readonly value: NullableDecimal;
  readonly margin: NullableDecimal;
  readonly fee: NullableDecimal;
  readonly liquidation: LiquidationPrice;
  readonly lacksMoney: boolean;
}

const ZERO = new Decimal(0);
const other = (side: Side): Side => (side === 'long' ? 'short' : 'long');

const priceOf = (
  form: FuturesOrderForm,
  buys: boolean,
  { prices }: OrderSetting,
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
const heldAgainst = (side: Side, { config, held }: OrderSetting): NullableDecimal =>
  config.positionModel === 'oneWay' ? held[other(side)].quantity : ZERO;

/**
 * Returns the higher of the user's two fee rates for opening. Uses the default rates until theirs
 * are loaded.
 */
export function openingFeeRate({ feeRates }: OrderSetting): Decimal {
  const { openTakerFee, openMakerFee } = feeRates ?? USUAL_FEE_RATES;
  return maxDecimal(new Decimal(openTakerFee), new Decimal(openMakerFee));
}

/** A bonus that also pays the fees must have enough left for them. */
const sharedFeeRate = (setting: OrderSetting): NullableDecimal =>
  setting.funds?.paysFees ? openingFeeRate(setting) : null;

function mostOpened(side: Side, price: NullableDecimal, setting: OrderSetting): NullableDecimal {
  const { config, available, held, resting } = setting;
  const leverage = new Decimal(leverageOf(config, side));
  const affordable = maxOpenableCoins({
    available,
    leverage,
    price,
    feeRate: sharedFeeRate(setting),
  });
  const against = heldAgainst(side, setting);
  const room = roomToOpen({
    ceiling: positionLimitOf(config, side),
    thisSide: held[side].quantity,
    otherSide: held[other(side)].quantity,
    restingOrders: resting,
  });
  const most = whenKnown({ affordable, against }, (known) => known.affordable.plus(known.against));
  return most && room ? minDecimal(most, room) : most;
}

/**
 * Rounds off the error of dividing and multiplying again. Otherwise 1000 would be displayed as
 * 999.99.
 */
const EXACT_PLACES = 40;

function inUnit(
  coins: NullableDecimal,
  price: NullableDecimal,
  leverage: NullableDecimal,
  unit: EntryUnit,
): NullableDecimal {
  if (unit === 'coins') return coins;
  const value = whenKnown({ coins, price }, (known) => known.coins.times(known.price));
  const amount = unit === 'value' ? value : marginOf(value, leverage);
  return amount && decimalSetScale(amount, EXACT_PLACES, 'round');
}

const isMoreThan = (amount: NullableDecimal, most: NullableDecimal) =>
  amount !== null && most !== null && amount.gt(most);

/**
 * Returns whether the order only closes an opposite position, although it is sent as an opening
 * order (one-way mode).
 */
export const isOnlyClosing = ({ opens, ends, quantity }: OrderPlan): boolean =>
  opens && isMoreThan(ends, ZERO) && !isMoreThan(quantity, ends);

/**
 * Returns whether an order that was to close a position would now open one, or a larger one than
 * displayed before.
 */
export const opensMoreThanSeen = (read: OrderPlan, now: OrderPlan): boolean =>
  now.ends !== null &&
  !isOnlyClosing(now) &&
  (isOnlyClosing(read) || isMoreThan(read.ends, now.ends));

/**
 * Calculates an order with the formulas that the exchange uses. A percentage refers to the current
 * maximum, or to `shareBase` if given.
 */
export function calculateOrder(
  form: FuturesOrderForm,
  buys: boolean,
  setting: OrderSetting,
  shareBase?: NullableDecimal,
): OrderPlan {
  const { contract, config, unit, feeRates, available, markPrice } = setting;
  const opens = form.action === 'open';
  const side: Side = buys === opens ? 'long' : 'short';
  const leverage = leverageOf(config, side);
  const exactLeverage = new Decimal(leverage);
  const multiplier = new Decimal(contract.multiplier);
  const price = priceOf(form, buys, setting);
  const most = opens ? mostOpened(side, price, setting) : setting.held[side].closable;

  const entered =
    form.ratio > 0
      ? percentOfMax(shareBase ?? most, new Decimal(form.ratio))
      : typedToCoins(tryParseDecimal(form.quantity), unit, price, exactLeverage);
  // Converted from another unit, the quantity can slightly exceed what there is to close.
  const coins = !opens && entered && most ? minDecimal(entered, most) : entered;
  const contracts = coinsToContracts(coins, multiplier);
  const quantity = contractsToCoins(contracts, multiplier);

  const value = whenKnown({ quantity, price }, (known) => known.quantity.times(known.price));
  const parts = whenKnown({ quantity, against: heldAgainst(side, setting) }, (known) =>
    splitOneWayOrder(known.quantity, known.against),
  );
  const newPart = parts?.opens ?? null;
  const newValue = whenKnown({ newPart, price }, (known) => known.newPart.times(known.price));
  const margin = opens ? marginOf(newValue, exactLeverage) : ZERO;

  // If a trading bonus can't pay for the order, the user may still choose to pay with their own
  // money.
  const own = setting.funds?.isTrading ? setting.funds.own : null;
  const ownCarries = own !== null && (margin?.lte(own) ?? false);

  const taker = isAtMarket(form);
  // An order that only closes a position is charged the closing fee.
  const isOpening = opens && !newPart?.isZero();
  const rate = feeRates?.[`${isOpening ? 'open' : 'close'}${taker ? 'Taker' : 'Maker'}Fee`];
  const feeRate = tryParseDecimal(rate);
  const planned = {
    side,
    quantity: newPart,
    price,
    keepRate: keepRateOfTier(setting.tiers, newValue),
    feeRate,
  };
  const forecast =
    config.marginModel === 'cross'
      ? forecastCrossLiquidation(planned, setting.balance, setting.reservedMargin)
      : forecastIsolatedLiquidation(planned, margin);

  return {
    buys,
    opens,
    side,
    leverage,
    price,
    most,
    mostInUnit: inUnit(most, price, exactLeverage, unit),
    contracts,
    quantity,
    ends: parts?.closes ?? null,
    value,
    margin,
    fee: feeOf(value, feeRate),
    liquidation:
      opens && newPart?.gt(0) ? hideUnrealisticForecast(forecast, markPrice, side) : null,
    lacksMoney: opens && isMoreThan(margin, available) && !ownCarries,
  };
}
