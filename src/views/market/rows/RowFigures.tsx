import { useAmountInDisplayCurrency } from '@/data/displayCurrency';
import { type Listed, turnoverOf, useSymbolName, useTicker } from '@/data/markets';
import { formatCompact } from '@/lib/numbers';
import { ChangeChip } from '@/ui-kit/Change/ChangeChip';
import { PriceColumn } from '@/ui-kit/Price/PriceColumn';
import { usePricePrecision } from '../symbols/usePricePrecision';

// Each figure listens for itself: a new price draws the price again, and nothing beside it.

export const RowPrice = ({ market, symbol }: Listed) => (
  <PriceColumn
    price={useTicker(market, symbol, (ticker) => ticker?.close)}
    places={usePricePrecision(market, symbol)}
  />
);

/** The price, and below it what that is in the user's own currency. */
export function RowPriceWithValue({ market, symbol }: Listed) {
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const places = usePricePrecision(market, symbol);
  const coin = useSymbolName(market, symbol).quote === 'USDC' ? 'USDC' : 'USDT';
  const value = useAmountInDisplayCurrency(price, { places, coin });
  return <PriceColumn price={price} places={places} second={value} />;
}

export const RowChange = ({ market, symbol }: Listed) => (
  <ChangeChip rate={useTicker(market, symbol, (ticker) => ticker?.rose)} />
);

/** "1.23M USDT" */
export function RowTurnover({ market, symbol }: Listed) {
  const { quote } = useSymbolName(market, symbol);
  const turnover = useTicker(market, symbol, (ticker) => {
    const amount = turnoverOf({ market, symbol }, ticker);
    return amount && formatCompact(amount);
  });
  return (
    <span dir="ltr" className="truncate">
      {turnover && `${turnover} ${quote}`}
    </span>
  );
}
