import { type SymbolRef, turnoverOf, useSymbolCoins, useTicker } from '@/data/markets';
import { formatChangePercent, formatCompact } from '@/lib/numbers';
import { PriceColumn } from '@/ui-kit/Price/PriceColumn';
import { PriceChangeChip } from '@/ui-kit/PriceChange/PriceChangeChip';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { useFiatPrice, usePricePrecision } from '../symbols/symbolPrices';
import { LazyPriceCurve } from './LazyPriceCurve';

// Each figure subscribes to its own value, so a new price re-renders only the price.

export const RowPrice = ({ market, symbol }: SymbolRef) => (
  <PriceColumn
    price={useTicker(market, symbol, (ticker) => ticker?.close)}
    decimals={usePricePrecision(market, symbol)}
  />
);

/** Price, with its value in the user's own currency below. */
export function RowPriceWithValue(symbolRef: SymbolRef) {
  const { market, symbol } = symbolRef;
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  return (
    <PriceColumn
      price={price}
      decimals={usePricePrecision(market, symbol)}
      secondLine={useFiatPrice(symbolRef, price)}
    />
  );
}

export const RowChange = ({ market, symbol }: SymbolRef) => (
  <PriceChangeChip rate={useTicker(market, symbol, (ticker) => ticker?.rose)} />
);

/** Price change, with the price curve of the last 24 hours below. */
export function RowChangeAndCurve({ market, symbol }: SymbolRef) {
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  const text = formatChangePercent(change);
  return (
    // The curve is taller than the second line of the other columns. The negative margin keeps the
    // first lines aligned.
    <span className="-mb-2 flex w-16 shrink-0 flex-col items-end min-[360px]:w-20">
      <span
        dir="ltr"
        className={`flex items-baseline gap-1 text-14 tabular-nums ${priceChangeColour(text) ?? 'text-tertiary'}`}
      >
        <Arrow isUp={Number(change) > 0} />
        <span className="font-medium text-11">{text ?? '--%'}</span>
      </span>
      <span className="flex h-6.5 justify-end">
        {change === undefined ? (
          <span className="text-14 text-tertiary">--</span>
        ) : (
          <LazyPriceCurve market={market} symbol={symbol} width={64} />
        )}
      </span>
    </span>
  );
}

const Arrow = ({ isUp }: { readonly isUp: boolean }) => (
  <svg aria-hidden="true" width={7} height={4} className={isUp ? '' : 'rotate-180'}>
    <path d="M3.5 0 7 4H0z" fill="currentColor" />
  </svg>
);

interface RowTurnoverProps extends SymbolRef {
  /** Shows "-- USDT" for an unknown turnover, instead of nothing. */
  readonly showsUnknown?: boolean;
}

/** Turnover of the last 24 hours, such as "1.23M USDT". */
export function RowTurnover({ market, symbol, showsUnknown = false }: RowTurnoverProps) {
  const { quote } = useSymbolCoins(market, symbol);
  const turnover = useTicker(market, symbol, (ticker) => {
    const amount = turnoverOf({ market, symbol }, ticker);
    if (amount !== null) return formatCompact(amount);
    return showsUnknown ? '--' : null;
  });
  if (turnover === null) return null;
  return (
    // If there isn't enough room, the coin wraps and is hidden completely, instead of being cut
    // off.
    <span dir="ltr" className="flex h-4 flex-wrap gap-x-1 overflow-clip leading-4">
      <span>{turnover}</span> <span>{quote}</span>
    </span>
  );
}
