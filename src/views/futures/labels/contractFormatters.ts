import type { MarketSymbol } from '@/data/markets';
import type { RoundingMode } from '@/lib/decimal';
import type { LiquidationPrice, NullableDecimal } from '@/lib/futures';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';

export const NONE = '--';
const DEFAULT_DECIMALS = 2;

/**
 * Returns functions that format the figures of a contract. Further decimals are cut off, never
 * rounded up. `missing` is the text for unknown figures.
 */
export function contractFormatters(contract: MarketSymbol<'future'> | undefined, missing = NONE) {
  const format = (value: NullableDecimal, decimals: number | undefined) =>
    value ? formatDecimal(value, decimals) : missing;
  const moneyDecimals = contract?.record.coinResultVo?.marginCoinPrecision ?? DEFAULT_DECIMALS;
  const price = (value: NullableDecimal) => format(value, contract?.pricePrecision);
  const money = (value: NullableDecimal) => format(value, moneyDecimals);
  return {
    moneyDecimals,
    coins: (value: NullableDecimal) => format(value, contract?.quantityPrecision),
    price,
    money,
    /** Adds a plus sign to a profit. */
    signedMoney: (value: NullableDecimal) => (value ? prefixPlusSign(money(value)) : missing),
    liquidation: (value: LiquidationPrice, t: (key: string) => string) =>
      value === 'never' ? t('trade_futureNeverLiquidate') : price(value),
  };
}

/** Formats a fraction as a percentage: 0.05 as "5.00%". */
export const percentText = (fraction: NullableDecimal, mode: RoundingMode = 'truncate') =>
  fraction ? `${formatDecimal(fraction.times(100), 2, { mode })}%` : NONE;

export const signedPercentText = (fraction: NullableDecimal, mode?: RoundingMode) =>
  fraction ? prefixPlusSign(percentText(fraction, mode)) : NONE;
