import { useFullTicker } from '@/data/markets';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { usePricePrecision, usePriceWorth } from '@/views/markets';

interface LastPriceProps {
  readonly symbol: string;
  readonly onPick: (price: string) => void;
}

/** What the pair was traded at last, also in the user's own currency. A tap orders at that price. */
export function LastPrice({ symbol, onPick }: LastPriceProps) {
  const price = useFullTicker('spot', symbol, (ticker) => ticker?.close);
  const rate = useFullTicker('spot', symbol, (ticker) => ticker?.rose);
  const worth = usePriceWorth({ market: 'spot', symbol }, price);
  return (
    <PressableSurface
      disabled={!price}
      onClick={() => price && onPick(price)}
      className="block w-full rounded-md py-0.5 text-start"
    >
      <PriceText
        price={price}
        places={usePricePrecision('spot', symbol)}
        className={`block truncate font-bold text-16 ${signedValueColour(rate, 'text-primary')}`}
      />
      <span dir="ltr" className="block truncate text-11 text-secondary tabular-nums">
        ≈ {worth}
      </span>
    </PressableSurface>
  );
}
