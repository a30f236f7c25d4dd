import { type Listed, turnoverOf, useSymbolName, useTicker } from '@/data/markets';
import { formatChangePercent, formatCompact } from '@/lib/numbers';
import { ChangeChip } from '@/ui-kit/Change/ChangeChip';
import { PriceColumn } from '@/ui-kit/Price/PriceColumn';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { usePricePrecision, usePriceWorth } from '../symbols/symbolPrices';
import { PriceLine } from './PriceLine';

// Each figure listens for itself: a new price draws the price again, and nothing beside it.

export const RowPrice = ({ market, symbol }: Listed) => (
  <PriceColumn
    price={useTicker(market, symbol, (ticker) => ticker?.close)}
    places={usePricePrecision(market, symbol)}
  />
);

/** The price, and below it what that is in the user's own currency. */
export function RowPriceWithValue(listed: Listed) {
  const { market, symbol } = listed;
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  return (
    <PriceColumn
      price={price}
      places={usePricePrecision(market, symbol)}
      second={usePriceWorth(listed, price)}
    />
  );
}

export const RowChange = ({ market, symbol }: Listed) => (
  <ChangeChip rate={useTicker(market, symbol, (ticker) => ticker?.rose)} />
);

/** The change above the way of the price. */
export function RowChangeAndLine({ market, symbol }: Listed) {
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  const text = formatChangePercent(change);
  return (
    // As high as its neighbours: the line below reaches into the row's edge.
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
          <PriceLine market={market} symbol={symbol} width={64} />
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

interface RowTurnoverProps extends Listed {
  /** "-- USDT" where it isn't known, not an empty line. */
  readonly dashed?: boolean;
}

/** "1.23M USDT" */
export function RowTurnover({ market, symbol, dashed = false }: RowTurnoverProps) {
  const { quote } = useSymbolName(market, symbol);
  const turnover = useTicker(market, symbol, (ticker) => {
    const amount = turnoverOf({ market, symbol }, ticker);
    if (amount !== null) return formatCompact(amount);
    return dashed ? '--' : null;
  });
  if (turnover === null) return null;
  return (
    // Without room for the coin it stays away whole.
    <span dir="ltr" className="flex h-4 flex-wrap gap-x-1 overflow-clip leading-4">
      <span>{turnover}</span> <span>{quote}</span>
    </span>
  );
}
