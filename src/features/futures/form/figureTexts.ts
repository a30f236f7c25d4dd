import type { Contract } from '@/data/futures/account';
import type { EntryUnit, Figure, LiquidationPrice } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { contractFigures } from '@/views/futures';

const NONE = '--';

/** How the figures of an order are written: cut to the contract's decimals, never rounded up. */
export function figureTexts(contract: Contract, t: (key: string) => string) {
  const { base, quote, pricePrecision } = contract;
  const figures = contractFigures(contract);
  // The prices of the cheapest coins have more decimals than any money.
  const places = Math.min(pricePrecision ?? figures.moneyPlaces, figures.moneyPlaces);
  const short = (value: Figure, most: number) =>
    value ? `${formatDecimal(value, most, { trimZeros: true })} ${quote}` : NONE;
  const texts = {
    coins: (value: Figure) => (value ? `${figures.coins(value)} ${base}` : NONE),
    money: (value: Figure) => (value ? `${figures.money(value)} ${quote}` : NONE),
    margin: (value: Figure) => short(value, figures.moneyPlaces),
    /** For a sentence that says how much there is. */
    funds: (value: Figure) => short(value, 2),
    price: (value: Figure) => (value ? `${figures.price(value)} ${quote}` : NONE),
    liquidation: (price: LiquidationPrice) =>
      price === 'never' ? t('trade_futureNeverLiquidate') : texts.price(price),
    /** What can be closed is rounded up as a cost: entered again, it must close all. */
    inUnit(value: Figure, unit: EntryUnit, isOpening: boolean): string {
      if (unit === 'coins') return texts.coins(value);
      if (!value) return NONE;
      const mode = unit === 'cost' && !isOpening ? 'ceil' : 'truncate';
      return `${formatDecimal(value, places, { mode })} ${quote}`;
    },
  };
  return texts;
}
