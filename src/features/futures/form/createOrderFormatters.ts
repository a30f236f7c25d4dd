import type { Contract } from '@/data/futures/account';
import type { AmountUnit, LiquidationPrice, NullableDecimal } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { contractFormatters } from '@/views/futures';

const NONE = '--';

/**
 * Formats amounts and prices of an order. Extra decimals are cut off, not rounded, except in
 * `inUnit`.
 */
export function createOrderFormatters(contract: Contract, t: (key: string) => string) {
  const { base, quote, pricePrecision } = contract;
  const format = contractFormatters(contract);
  // Prices of very cheap coins have more decimals than any amount of money.
  const moneyDecimals = Math.min(pricePrecision ?? format.moneyDecimals, format.moneyDecimals);
  const formatShort = (value: NullableDecimal, maxDecimals: number) =>
    value ? `${formatDecimal(value, maxDecimals, { trimZeros: true })} ${quote}` : NONE;
  const formatters = {
    coins: (value: NullableDecimal) => (value ? `${format.coins(value)} ${base}` : NONE),
    money: (value: NullableDecimal) => (value ? `${format.money(value)} ${quote}` : NONE),
    margin: (value: NullableDecimal) => formatShort(value, format.moneyDecimals),
    /** For sentences: at most 2 decimals, without trailing zeros. */
    shortMoney: (value: NullableDecimal) => formatShort(value, 2),
    price: (value: NullableDecimal) => (value ? `${format.price(value)} ${quote}` : NONE),
    liquidation: (price: LiquidationPrice) =>
      price === 'never' ? t('trade_futureNeverLiquidate') : formatters.price(price),
    /**
     * Rounds the cost of a closable position up: if the user types the displayed amount, it must
     * close all of it.
     */
    inUnit(value: NullableDecimal, unit: AmountUnit, isOpening: boolean): string {
      if (unit === 'coins') return formatters.coins(value);
      if (!value) return NONE;
      const mode = unit === 'cost' && !isOpening ? 'ceil' : 'truncate';
      return `${formatDecimal(value, moneyDecimals, { mode })} ${quote}`;
    },
  };
  return formatters;
}
