import type { Decimal } from '@/lib/decimal';
import { badParameter, decimalField, integerField, optionalText } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import { type Instrument, isOpen } from '../../../markets/Instrument';
import { contractLimits } from '../../markets/futuresInfo';
import { activeBonusOf, isTradingBonus } from '../bonus/bonusMoney';
import { findRequestedContract, lastPriceOf } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import { sideOf } from '../positions/Position';
import { checkAttachedTargets } from '../targets/targets';
import type { OrderEntry } from './addOrder';
import { type AttachedTargets, OrderKind, type Target } from './FuturesOrder';

type Body = Record<string, unknown>;

/**
 * A limit price may be at most this many times the last price, and at least the last price divided
 * by this.
 */
const MAX_PRICE_FACTOR = 5;

export const hasValue = (value: unknown) => value !== undefined && value !== null && value !== '';

const BONUS_SOURCES: readonly unknown[] = ['TRADING_BONUS', 'TRIAL_AND_PRINCIPAL'];

const ACCEPTED_KINDS: readonly unknown[] = Object.values(OrderKind).filter(
  (kind) => kind !== OrderKind.liquidation,
);

/** Returns whether the field contains `yes`. Throws if it contains neither `yes` nor `no`. */
export function flagField<Yes extends string>(body: Body, name: string, yes: Yes, no: string) {
  const value = body[name];
  if (value !== yes && value !== no) throw badParameter(name);
  return value === yes;
}

export interface RequestedOrder {
  readonly entry: OrderEntry;
  /** Trigger price; null for orders that are placed immediately. */
  readonly triggerPrice: Decimal | null;
}

/**
 * Reads and validates the body of `order_create`. Whether the balance and the positions suffice is
 * checked later, by `placeOrder` and `placePlannedOrder`.
 */
export function readOrder(futuresAccount: FuturesAccount, body: Body): RequestedOrder {
  const contract = findRequestedContract(futuresAccount.exchange, body);
  if (!isOpen(contract, futuresAccount.now())) throw refusals.notTradingYet();
  const opens = flagField(body, 'open', 'OPEN', 'CLOSE');
  const buys = flagField(body, 'side', 'BUY', 'SELL');
  const kind = integerField(body, 'type') as OrderKind;
  if (!ACCEPTED_KINDS.includes(kind)) throw badParameter('type');
  const triggerPrice = hasValue(body.triggerPrice)
    ? priceField(contract, body, 'triggerPrice')
    : null;
  const price = kind === OrderKind.market ? null : priceField(contract, body, 'price');
  const volume = decimalField(body, 'volume');
  // The volume of a market order that opens a position is a value, not a number of contracts.
  if (price || !opens) checkContractCount(contract, volume, { isLimit: price !== null });
  if (price && !triggerPrice) checkPriceRange(price, lastPriceOf(contract, futuresAccount.now()));
  const usesBonus = opens && BONUS_SOURCES.includes(body.marginSource);
  const positionId = hasValue(body.positionId) ? integerField(body, 'positionId') : null;
  const orderSettings = orderSettingsOf(futuresAccount, contract, body, {
    opens,
    buys,
    positionId,
  });
  // Isolated margin limits the loss to the trading bonus itself.
  if (usesBonus && isTradingBonus(activeBonusOf(futuresAccount))) orderSettings.isCross = false;
  const targets = opens && body.isOto === true ? readAttachedTargets(contract, body) : null;
  if (!triggerPrice) checkAttachedTargets(futuresAccount, { contract, buys, price }, targets);
  const entry = {
    contract,
    opens,
    buys,
    kind,
    price,
    volume,
    positionId,
    targets,
    usesBonus,
    ...orderSettings,
  };
  return { entry, triggerPrice };
}

export function priceField(contract: Instrument, body: Body, name: string): Decimal {
  const price = decimalField(body, name);
  if (!price.toDecimalPlaces(contract.priceDecimals).eq(price)) {
    throw refusals.tooManyDecimals('The price', '价格', contract.priceDecimals);
  }
  return price;
}

export function checkContractCount(
  contract: Instrument,
  contracts: Decimal,
  { isLimit }: { readonly isLimit: boolean },
) {
  if (!contracts.toDecimalPlaces(0).eq(contracts)) {
    throw refusals.tooManyDecimals('The number of contracts', '张数', 0);
  }
  const { maxLimitVolume, maxMarketVolume } = contractLimits(contract);
  const max = isLimit ? maxLimitVolume : maxMarketVolume;
  if (contracts.gt(max)) throw refusals.tooManyContracts(max);
}

export function checkPriceRange(price: Decimal, lastPrice: Decimal) {
  if (price.gt(lastPrice.times(MAX_PRICE_FACTOR)) || price.lt(lastPrice.div(MAX_PRICE_FACTOR)))
    throw refusals.farFromMarket();
}

/**
 * Returns the margin mode and leverage for an order. Throws if the request for an opening order
 * contains other settings: the app has then shown the user figures that no longer apply.
 */
function orderSettingsOf(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  body: Body,
  { opens, buys, positionId }: Pick<OrderEntry, 'opens' | 'buys' | 'positionId'>,
) {
  const settings = futuresAccount.settingsOf(contract);
  const side = sideOf({ opens, buys });
  // Orders that add to a position use its mode and leverage.
  const position = futuresAccount.positionsOn(contract, side).find(({ id }) => id === positionId);
  const { isCross, isSeparate } = position ?? settings;
  const orderSettings = {
    isCross,
    isSeparate,
    leverage: position?.leverage ?? settings.leverage[side],
  };
  if (!opens) return orderSettings;
  const isSame =
    (integerField(body, 'positionType') === 1) === isCross &&
    integerField(body, 'leverageLevel') === orderSettings.leverage;
  if (!isSame) throw refusals.settingsChanged();
  return orderSettings;
}

function readAttachedTargets(contract: Instrument, body: Body): AttachedTargets {
  const target = (name: string): Target | null =>
    hasValue(body[name])
      ? { triggerPrice: priceField(contract, body, name), byMark: false, price: null }
      : null;
  return {
    takeProfit: target('takerProfitTrigger'),
    stopLoss: target('stopLossTrigger'),
    contracts: body.isBatch === 1 ? decimalField(body, 'tpslVolume') : null,
  };
}

/** Returns an ID, which requests contain as a text or as a number. Null if it is missing. */
export const idField = (body: Body, name: string): string | null =>
  typeof body[name] === 'number' ? String(body[name]) : optionalText(body, name);
