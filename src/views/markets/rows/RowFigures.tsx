import { type Listed, turnoverOf, useSymbolName, useTicker } from '@/data/markets';
import { formatCompact } from '@/lib/numbers';
import { ChangeChip } from '@/ui-kit/Change/ChangeChip';
import { PriceColumn } from '@/ui-kit/Price/PriceColumn';
import { usePricePrecision, usePriceWorth } from '../symbols/symbolPrices';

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

/** "1.23M USDT" */
export function RowTurnover({ market, symbol }: Listed) {
  const { quote } = useSymbolName(market, symbol);
  const turnover = useTicker(market, symbol, (ticker) => {
    const amount = turnoverOf({ market, symbol }, ticker);
    return amount === null ? '--' : formatCompact(amount);
  });
  return (
    // Without room for the coin it stays away whole.
    <span dir="ltr" className="flex h-4 flex-wrap gap-x-1 overflow-clip leading-4">
      <span>{turnover}</span> <span>{quote}</span>
    </span>
  );
}
