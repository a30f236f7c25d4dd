import type { MarketSymbol } from '@/data/markets';
import type { RoundingMode } from '@/lib/decimal';
import type { Figure, LiquidationPrice } from '@/lib/futures';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';

export const NONE = '--';
const USUAL_PLACES = 2;

/**
 * How the figures of a contract are written: cut to its decimals, never rounded up. `missing` stands
 * for those that aren't known, or aren't told.
 */
export function contractFigures(contract: MarketSymbol<'future'> | undefined, missing = NONE) {
  const write = (value: Figure, places: number | undefined) =>
    value ? formatDecimal(value, places) : missing;
  const moneyPlaces = contract?.record.coinResultVo?.marginCoinPrecision ?? USUAL_PLACES;
  const price = (value: Figure) => write(value, contract?.pricePrecision);
  const money = (value: Figure) => write(value, moneyPlaces);
  return {
    moneyPlaces,
    coins: (value: Figure) => write(value, contract?.quantityPrecision),
    price,
    money,
    /** A gain says so. */
    signedMoney: (value: Figure) => (value ? prefixPlusSign(money(value)) : missing),
    liquidation: (value: LiquidationPrice, t: (key: string) => string) =>
      value === 'never' ? t('trade_futureNeverLiquidate') : price(value),
  };
}

/** A share as a percentage. */
export const percentText = (share: Figure, mode: RoundingMode = 'truncate') =>
  share ? `${formatDecimal(share.times(100), 2, { mode })}%` : NONE;

export const signedPercentText = (share: Figure, mode?: RoundingMode) =>
  share ? prefixPlusSign(percentText(share, mode)) : NONE;
