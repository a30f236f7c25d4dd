/*
 * Turns a symbol and its ticker into the formatted texts and colours that the window shows.
 * Whether there is a live price is decided once, and the change, fiat value and colours all depend
 * on it.
 */
import { fiatValueNow } from '@/data/assets/display';
import { type FullTicker, findSymbol } from '@/data/markets';
import { formatChangePercent, formatDecimal } from '@/lib/numbers';
import { priceChangeColour, themeColour } from '@/ui-kit/theme';
import type { TickerPayload, WindowSymbol } from '@/windowPage/protocol';

const UNKNOWN = '--';

export const riseColour = () => themeColour('--color-rise');
export const fallColour = () => themeColour('--color-fall');

/**
 * Every class other than `text-fall` gets the rise colour; an unknown change gets none.
 */
function colourOf(change: string | null): string {
  if (change === null) return '';
  return priceChangeColour(change) === 'text-fall' ? fallColour() : riseColour();
}

/** Formats a symbol for the window. Without a live price, the price is "--", not an old one. */
export function tickerPayload(item: WindowSymbol, ticker: FullTicker | undefined): TickerPayload {
  const { symbol, type, base, quote } = item;
  // A ticker that isn't live counts as having no price, even if it still holds a `close`.
  const price = ticker?.isLive && ticker.close !== UNKNOWN ? ticker.close : '';
  const decimals = findSymbol(type, symbol)?.pricePrecision;
  const change = price ? formatChangePercent(ticker?.rose) : null;
  // UNKNOWN becomes an empty text in the payload, so "--" appears only for the price and the
  // change.
  const fiatValue = price ? fiatValueNow(price, quote, decimals) : UNKNOWN;
  return {
    symbol,
    type,
    displayName: type === 'spot' ? `${base}/${quote}` : symbol,
    price: price ? formatDecimal(price, decimals) : UNKNOWN,
    fiatValue: fiatValue === UNKNOWN ? '' : fiatValue,
    rose: change ?? UNKNOWN,
    priceColor: colourOf(change),
    roseColor: colourOf(change),
  };
}
