import { liveLastPrice, useFullTicker } from '@/data/markets';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { useFiatPrice, usePricePrecision } from '@/views/markets';

interface LastPriceProps {
  readonly symbol: string;
  readonly onPick: (price: string) => void;
}

/** Last price of the pair, also in the user's own currency. A tap copies it into the order form. */
export function LastPrice({ symbol, onPick }: LastPriceProps) {
  const price = useFullTicker('spot', symbol, (ticker) => ticker?.close);
  // Empty if the price is stale, so that nobody orders at an old price.
  const livePrice = useFullTicker('spot', symbol, liveLastPrice);
  const priceChange = useFullTicker('spot', symbol, (ticker) => ticker?.rose);
  const fiatPrice = useFiatPrice({ market: 'spot', symbol }, price);
  return (
    <PressableSurface
      disabled={!livePrice}
      onClick={() => livePrice && onPick(livePrice)}
      className="block w-full rounded-md py-0.5 text-start"
    >
      <span className="flex flex-col items-start">
        <ShrinkText
          className={`font-bold text-16 ${signedValueColour(priceChange, 'text-primary')}`}
        >
          <PriceText price={price} decimals={usePricePrecision('spot', symbol)} />
        </ShrinkText>
        <ShrinkText className="text-11 text-secondary tabular-nums">
          <span dir="ltr">≈ {fiatPrice}</span>
        </ShrinkText>
      </span>
    </PressableSurface>
  );
}
