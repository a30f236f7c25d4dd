import type { Decimal } from '@/lib/decimal';
import { badParameter, decimalField, integerField, optionalText } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import { type Instrument, isOpen } from '../../../markets/Instrument';
import { contractLimits } from '../../markets/futuresInfo';
import { activeBonusOf, isTradingBonus } from '../bonus/bonusMoney';
import { findRequestedContract, lastPriceOf } from '../contracts';
import type { Desk } from '../Desk';
import { sideOf } from '../positions/Position';
import { checkAttached } from '../targets/targets';
import { type AttachedTargets, OrderKind, type Target } from './FuturesOrder';
import type { OrderEntry } from './newOrder';

type Body = Record<string, unknown>;

/**
 * A limit price may be at most this many times the last price, and at least the last price divided
 * by this.
 */
const BAND = 5;

export const isGiven = (value: unknown) => value !== undefined && value !== null && value !== '';

const BONUS_SOURCES: readonly unknown[] = ['TRADING_BONUS', 'TRIAL_AND_PRINCIPAL'];

const KINDS: readonly unknown[] = Object.values(OrderKind).filter(
  (kind) => kind !== OrderKind.forced,
);

export function flagField<Yes extends string>(body: Body, name: string, yes: Yes, no: string) {
  const value = body[name];
  if (value !== yes && value !== no) throw badParameter(name);
  return value === yes;
}

export interface RequestedOrder {
  readonly entry: OrderEntry;
  /** Trigger price; null for orders that are placed immediately. */
  readonly trigger: Decimal | null;
}

/**
 * Reads and validates the body of `order_create`. Whether the balance and the positions suffice is
 * checked later, by `place` and `plan`.
 */
export function readOrder(desk: Desk, body: Body): RequestedOrder {
  const contract = findRequestedContract(desk.exchange, body);
  if (!isOpen(contract, desk.now())) throw refusals.notTradingYet();
  const opens = flagField(body, 'open', 'OPEN', 'CLOSE');
  const buys = flagField(body, 'side', 'BUY', 'SELL');
  const kind = integerField(body, 'type') as OrderKind;
  if (!KINDS.includes(kind)) throw badParameter('type');
  const trigger = isGiven(body.triggerPrice) ? priceField(contract, body, 'triggerPrice') : null;
  const price = kind === OrderKind.market ? null : priceField(contract, body, 'price');
  const volume = decimalField(body, 'volume');
  if (price || !opens) checkContractCount(contract, volume, price !== null);
  if (price && !trigger) checkBand(price, lastPriceOf(contract, desk.now()));
  const usesBonus = opens && BONUS_SOURCES.includes(body.marginSource);
  const positionId = isGiven(body.positionId) ? integerField(body, 'positionId') : null;
  const manner = mannerOf(desk, contract, body, { opens, buys, positionId });
  // Isolated margin limits the loss to the trading bonus itself.
  if (usesBonus && isTradingBonus(activeBonusOf(desk))) manner.isCross = false;
  const targets = opens && body.isOto === true ? readAttached(contract, body) : null;
  if (!trigger) checkAttached(desk, { contract, buys, price }, targets);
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
    ...manner,
  };
  return { entry, trigger };
}

export function priceField(contract: Instrument, body: Body, name: string): Decimal {
  const price = decimalField(body, name);
  if (!price.toDecimalPlaces(contract.priceDecimals).eq(price)) {
    throw refusals.tooManyDecimals('The price', '价格', contract.priceDecimals);
  }
  return price;
}

export function checkContractCount(contract: Instrument, contracts: Decimal, isLimit: boolean) {
  if (!contracts.toDecimalPlaces(0).eq(contracts)) {
    throw refusals.tooManyDecimals('The number of contracts', '张数', 0);
  }
  const { maxLimitVolume, maxMarketVolume } = contractLimits(contract);
  const most = isLimit ? maxLimitVolume : maxMarketVolume;
  if (contracts.gt(most)) throw refusals.moreThanAllowed(most);
}

export function checkBand(price: Decimal, last: Decimal) {
  if (price.gt(last.times(BAND)) || price.lt(last.div(BAND))) throw refusals.farFromMarket();
}

/**
 * Returns the margin mode and leverage for an order. Throws if an opening order was sent with other
 * settings: the figures that the user has seen were calculated with those.
 */
function mannerOf(
  desk: Desk,
  contract: Instrument,
  body: Body,
  { opens, buys, positionId }: Pick<OrderEntry, 'opens' | 'buys' | 'positionId'>,
) {
  const settings = desk.settingsOf(contract);
  const side = sideOf({ opens, buys });
  // Orders that add to a position use its mode and leverage.
  const held = desk.positionsOn(contract, side).find(({ id }) => id === positionId);
  const { isCross, isSeparate } = held ?? settings;
  const manner = { isCross, isSeparate, leverage: held?.leverage ?? settings.leverage[side] };
  if (!opens) return manner;
  const isSame =
    (integerField(body, 'positionType') === 1) === isCross &&
    integerField(body, 'leverageLevel') === manner.leverage;
  if (!isSame) throw refusals.settingsChanged();
  return manner;
}

function readAttached(contract: Instrument, body: Body): AttachedTargets {
  const target = (name: string): Target | null =>
    isGiven(body[name])
      ? { trigger: priceField(contract, body, name), byMark: false, price: null }
      : null;
  return {
    takeProfit: target('takerProfitTrigger'),
    stopLoss: target('stopLossTrigger'),
    contracts: body.isBatch === 1 ? decimalField(body, 'tpslVolume') : null,
  };
}

export const textOrNumber = (body: Body, name: string): string | null =>
  typeof body[name] === 'number' ? String(body[name]) : optionalText(body, name);
