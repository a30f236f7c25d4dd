import {
  ceilingOf,
  type FeeRates,
  type FuturesUserConfig,
  leverageOf,
  type OrderStrategy,
  USUAL_FEE_RATES,
} from '@/data/futures/account';
import type { OrderFunds } from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { Decimal, decimalSetScale, maxDecimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import {
  believableForecast,
  coinsIn,
  contractsIn,
  type EntryUnit,
  type Figure,
  feeOf,
  forecastCross,
  forecastIsolated,
  keepRateOfTier,
  type LiquidationPrice,
  marginOf,
  mostToOpen,
  type OrderPrices,
  orderPrice,
  roomToOpen,
  type Side,
  shareOfMost,
  splitAgainst,
  type Tier,
  typedCoins,
  whenKnown,
} from '@/lib/futures';
import { type FuturesOrderForm, isAtBestPrice, isAtMarket } from './FuturesOrderForm';

/** What the user has on one side of the contract, in coins. */
export interface HeldSide {
  readonly quantity: Figure;
  /** Without what lies apart. */
  readonly closable: Figure;
  /** Some of it lies apart, as what a bonus has paid for: that is closed by its id only. */
  readonly isApart?: boolean;
}

/** Everything beside the form that an order's figures depend on. What isn't known is null. */
export interface OrderSetting {
  readonly contract: MarketSymbol<'future'>;
  readonly config: FuturesUserConfig;
  readonly unit: EntryUnit;
  readonly strategy: OrderStrategy;
  readonly prices: Omit<OrderPrices, 'limit' | 'trigger'>;
  readonly markPrice: Figure;
  /** All that can be spent on margin, with the bonus where it is used. */
  readonly available: Figure;
  /** The bonus that pays for what is opened; null for own money only. */
  readonly funds?: OrderFunds | null;
  /** Whether the user lets a bonus pay, and it is known that there is one or none. */
  readonly isBonusWelcome?: boolean;
  /** What cross positions can lose. */
  readonly balance: Figure;
  /** What the positions in the coin need of it. */
  readonly marginKept: Figure;
  readonly held: Readonly<Record<Side, HeldSide>>;
  /** Coins of opening orders that wait. */
  readonly resting: Figure;
  readonly feeRates: FeeRates | null;
  readonly tiers: readonly Tier[];
}

/** What one of the two buttons would order. Amounts are in coins unless they say so. */
export interface OrderPlan {
  readonly buys: boolean;
  readonly opens: boolean;
  /** Of the position that it opens or closes. */
  readonly side: Side;
  readonly leverage: number;
  readonly price: Figure;
  readonly most: Figure;
  /** The same in the unit that quantities are entered in. */
  readonly mostInUnit: Figure;
  readonly contracts: Figure;
  readonly quantity: Figure;
  /** What it takes from a position on the other side, in one-way mode. The rest opens one. */
  readonly ends: Figure;
  /** In the quote coin, like margin and fee. */
  readonly value: Figure;
  readonly margin: Figure;
  readonly fee: Figure;
  readonly liquidation: LiquidationPrice;
  readonly lacksMoney: boolean;
}

const ZERO = new Decimal(0);
const other = (side: Side): Side => (side === 'long' ? 'short' : 'long');

const priceOf = (form: FuturesOrderForm, buys: boolean, { prices }: OrderSetting): Figure => {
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

/** In one-way mode an order first closes what is held against it; that needs no money. */
const heldAgainst = (side: Side, { config, held }: OrderSetting): Figure =>
  config.positionModel === 'oneWay' ? held[other(side)].quantity : ZERO;

/** At the higher opening rate; at the usual ones until the user's own are known. */
export function openingFeeRate({ feeRates }: OrderSetting): Decimal {
  const { openTakerFee, openMakerFee } = feeRates ?? USUAL_FEE_RATES;
  return maxDecimal(new Decimal(openTakerFee), new Decimal(openMakerFee));
}

/** A bonus that pays fees too must have them left. */
const sharedFeeRate = (setting: OrderSetting): Figure =>
  setting.funds?.paysFees ? openingFeeRate(setting) : null;

function mostOpened(side: Side, price: Figure, setting: OrderSetting): Figure {
  const { config, available, held, resting } = setting;
  const leverage = new Decimal(leverageOf(config, side));
  const affordable = mostToOpen({ available, leverage, price, feeRate: sharedFeeRate(setting) });
  const against = heldAgainst(side, setting);
  const room = roomToOpen({
    ceiling: ceilingOf(config, side),
    thisSide: held[side].quantity,
    otherSide: held[other(side)].quantity,
    restingOrders: resting,
  });
  const most = whenKnown({ affordable, against }, (known) => known.affordable.plus(known.against));
  return most && room ? minDecimal(most, room) : most;
}

/** The way there and back costs a quotient its last digit: 1000 would be shown as 999.99. */
const EXACT_PLACES = 40;

function inUnit(coins: Figure, price: Figure, leverage: Figure, unit: EntryUnit): Figure {
  if (unit === 'coins') return coins;
  const value = whenKnown({ coins, price }, (known) => known.coins.times(known.price));
  const amount = unit === 'value' ? value : marginOf(value, leverage);
  return amount && decimalSetScale(amount, EXACT_PLACES, 'round');
}

const isMoreThan = (amount: Figure, most: Figure) =>
  amount !== null && most !== null && amount.gt(most);

/** Whether an order that could open a position only takes from the one on the other side. */
export const onlyEnds = ({ opens, ends, quantity }: OrderPlan): boolean =>
  opens && isMoreThan(ends, ZERO) && !isMoreThan(quantity, ends);

/** Whether an order that was to end a position would now open one instead, or more of one. */
export const opensInstead = (read: OrderPlan, now: OrderPlan): boolean =>
  now.ends !== null && !onlyEnds(now) && (onlyEnds(read) || isMoreThan(read.ends, now.ends));

/**
 * Works out what an order would be, from the same formulas that the exchange goes by. A share is taken of
 * the most that is possible, unless it has been read before: `shareBase`.
 */
export function planOrder(
  form: FuturesOrderForm,
  buys: boolean,
  setting: OrderSetting,
  shareBase?: Figure,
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
      ? shareOfMost(shareBase ?? most, new Decimal(form.ratio))
      : typedCoins(tryParseDecimal(form.quantity), unit, price, exactLeverage);
  // Read back from another unit, all there is to close can be a little more than that.
  const coins = !opens && entered && most ? minDecimal(entered, most) : entered;
  const contracts = contractsIn(coins, multiplier);
  const quantity = coinsIn(contracts, multiplier);

  const value = whenKnown({ quantity, price }, (known) => known.quantity.times(known.price));
  const parts = whenKnown({ quantity, against: heldAgainst(side, setting) }, (known) =>
    splitAgainst(known.quantity, known.against),
  );
  const newPart = parts?.opens ?? null;
  const newValue = whenKnown({ newPart, price }, (known) => known.newPart.times(known.price));
  const margin = opens ? marginOf(newValue, exactLeverage) : ZERO;

  // Where a trading bonus can't carry an order, the user may choose their own money for it.
  const own = setting.funds?.isTrading ? setting.funds.own : null;
  const ownCarries = own !== null && (margin?.lte(own) ?? false);

  const taker = isAtMarket(form);
  // What only ends a position costs as much as closing it.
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
      ? forecastCross(planned, setting.balance, setting.marginKept)
      : forecastIsolated(planned, margin);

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
    liquidation: opens && newPart?.gt(0) ? believableForecast(forecast, markPrice, side) : null,
    lacksMoney: opens && isMoreThan(margin, available) && !ownCarries,
  };
}
