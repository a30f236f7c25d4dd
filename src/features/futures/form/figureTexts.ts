import type { Contract } from '@/data/futuresAccount';
import type { EntryUnit, Figure, LiquidationPrice } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';

const NONE = '--';
const USUAL_PLACES = 2;

/** How the figures of an order are written: cut to the contract's decimals, never rounded up. */
export function figureTexts(contract: Contract, t: (key: string) => string) {
  const { base, quote, quantityPrecision, pricePrecision, record } = contract;
  const moneyPlaces = record.coinResultVo?.marginCoinPrecision ?? USUAL_PLACES;
  const write = (value: Figure, places: number | undefined, coin: string) =>
    value ? `${formatDecimal(value, places)} ${coin}` : NONE;
  const texts = {
    coins: (value: Figure) => write(value, quantityPrecision, base),
    money: (value: Figure) => write(value, moneyPlaces, quote),
    price: (value: Figure) => write(value, pricePrecision, quote),
    liquidation: (price: LiquidationPrice) =>
      price === 'never' ? t('trade_futureNeverLiquidate') : texts.price(price),
    /** What can be closed is rounded up as a cost: entered again, it must close all. */
    inUnit(value: Figure, unit: EntryUnit, isOpening: boolean): string {
      if (unit === 'coins') return texts.coins(value);
      if (!value) return NONE;
      const mode = unit === 'cost' && !isOpening ? 'ceil' : 'truncate';
      return `${formatDecimal(value, pricePrecision, { mode })} ${quote}`;
    },
  };
  return texts;
}
