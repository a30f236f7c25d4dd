/*
 * Renders one symbol as a row with its latest price and change, and a checkbox to select it. The
 * whole row is a label tied to the checkbox, so a tap on the name or price toggles it too. The
 * tick comes from the parent, which has to update `isTicked` after `onToggle`.
 */
import { useId } from 'react';
import { type SymbolRef, useSymbol, useSymbolCoins, useTicker } from '@/data/markets';
import { Checkbox } from '@/ui-kit/CheckRow/Checkbox';
import { HighlightedText } from '@/ui-kit/HighlightedText/HighlightedText';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { Tag } from '@/ui-kit/Tag/Tag';
import { SymbolIcon, usePricePrecision } from '@/views/markets';

interface PickRowProps extends SymbolRef {
  readonly keyword: string;
  readonly isTicked: boolean;
  readonly onToggle: () => void;
}

/** Returns null for spot pairs, and if the exchange doesn't send the maximum leverage. */
function useMaxLeverage({ market, symbol }: SymbolRef): number | null {
  // A symbol without a record also ends up as null.
  const record = useSymbol(market, symbol)?.record;
  return record && 'maxLever' in record ? record.maxLever : null;
}

export function PickRow({ market, symbol, keyword, isTicked, onToggle }: PickRowProps) {
  const { base, quote } = useSymbolCoins(market, symbol);
  // Neither null nor 0 shows a tag; 20 shows `20x`.
  const leverage = useMaxLeverage({ market, symbol });
  const close = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  // A spot row splits the name, as in `BTC / USDT`, and highlights the keyword only in the base
  // coin. A futures row highlights it in the full symbol.
  const isSpot = market === 'spot';
  // Unique per mounted row, which the symbol alone wouldn't be if both markets list it.
  const id = useId();
  return (
    <label htmlFor={id} className="flex h-15 items-center gap-3 px-4">
      <Checkbox id={id} label={symbol} checked={isTicked} onChange={onToggle} />
      <SymbolIcon market={market} symbol={symbol} size={24} />
      <span className="flex min-w-0 flex-1 items-center gap-1.5">
        <span dir="ltr" className="truncate font-semibold text-14">
          <HighlightedText text={isSpot ? base : symbol} keyword={keyword} />
          {isSpot && <span className="font-medium text-12 text-tertiary"> / {quote}</span>}
        </span>
        {leverage !== null && leverage > 0 && <Tag>{leverage}x</Tag>}
      </span>
      <span className="flex shrink-0 flex-col items-end gap-0.5">
        <PriceText
          price={close}
          decimals={usePricePrecision(market, symbol)}
          className="font-semibold text-14"
        />
        <PriceChangeText rate={change} className="text-12" />
      </span>
    </label>
  );
}
