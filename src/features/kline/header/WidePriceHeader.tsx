/*
 * Puts the symbol's name, price and change at the start of a single line and the four 24-hour
 * figures at its end. The figures come ready formatted from `useDayFigures`, so unknown ones read
 * "--" here as well. When space runs out, the price block keeps its width and the list of figures
 * scrolls sideways.
 */
import { type SymbolRef, useFullTicker, useSymbolCoins } from '@/data/markets';
import { useText } from '@/texts';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { keyboardScrollable } from '@/ui-kit/scrolling/keyboardScrollable';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { SymbolName, usePricePrecision } from '@/views/markets';
import { useDayFigures } from './DayFigures';

/** Price and 24-hour figures in one line, for wide screens. */
export function WidePriceHeader(symbolRef: SymbolRef) {
  const t = useText();
  const { market, symbol } = symbolRef;
  // The base coin labels the volume and the quote coin the turnover.
  const { base, quote } = useSymbolCoins(market, symbol);
  // Shows the latest price for contracts too; the stored choice between latest and mark price
  // isn't read here.
  const price = useFullTicker(market, symbol, (ticker) => ticker?.close);
  // Gives both the colour of the price and the percentage next to it, so the two can't disagree.
  const rate = useFullTicker(market, symbol, (ticker) => ticker?.rose);
  const { high, low, volume, turnover } = useDayFigures(symbolRef);
  return (
    <header className="flex min-w-0 flex-1 items-center gap-x-4">
      <div className="min-w-0 shrink-0">
        <SymbolName badges market={market} symbol={symbol} className="text-14" />
        <p className="flex items-baseline gap-1.5">
          <PriceText
            price={price}
            decimals={usePricePrecision(market, symbol)}
            className={`font-bold text-16 ${priceChangeColour(rate) ?? ''}`}
          />
          <PriceChangeText rate={rate} className="text-12" />
        </p>
      </div>
      <dl
        {...keyboardScrollable}
        className="ms-auto flex gap-4 overflow-x-auto text-11 [scrollbar-width:none]"
      >
        <Figure label={t('market_kLine24hHigh')} value={high} />
        <Figure label={t('market_kLine24hLow')} value={low} />
        <Figure label={t('market_dealVol24', { coin: base })} value={volume} />
        <Figure label={t('market_dealQty24', { coin: quote })} value={turnover} />
      </dl>
    </header>
  );
}

/**
 * One term and its value. The value is laid out left to right even on right-to-left pages, so that
 * signs and units stay in place, and it doesn't shrink, which is what makes the list scroll.
 */
const Figure = ({ label, value }: { readonly label: string; readonly value: string }) => (
  <div className="shrink-0">
    <dt className="text-tertiary">{label}</dt>
    <dd dir="ltr" className="tabular-nums">
      {value}
    </dd>
  </div>
);
