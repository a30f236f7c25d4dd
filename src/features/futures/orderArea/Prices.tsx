import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import { liveLastPrice, useFullTicker } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { l10nTranslate, useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { fillOrderPrice } from '../form/formStore';

const explainMarkPrice = () =>
  showTip({
    title: l10nTranslate('trade_markPrice'),
    message: l10nTranslate('trade_handicapTips'),
    confirmText: l10nTranslate('trade_oK'),
  });

/** Returns the colour for the last change of a price, up or down. */
function usePriceChangeColour(price: string | undefined): string {
  const [{ from, colour }, setLastChange] = useState({ from: price, colour: 'text-rise' });
  if (price && price !== from) {
    const comparison = toDecimalOrZero(price).cmp(toDecimalOrZero(from));
    setLastChange({
      from: price,
      colour: comparison === 0 ? colour : comparison < 0 ? 'text-fall' : 'text-rise',
    });
  }
  return price ? colour : 'text-primary';
}

/**
 * Last price and mark price, between the two sides of the order book. A tap on the last price puts
 * it into the order form.
 */
export function Prices({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const { symbol, pricePrecision } = contract;
  const last = useFullTicker('future', symbol, (ticker) => ticker?.close);
  // Empty while the price is stale: users must not order at a stale price.
  const live = useFullTicker('future', symbol, liveLastPrice);
  const mark = useFullTicker('future', symbol, (ticker) => ticker?.signPrice);
  return (
    <div className="py-0.5">
      <PressableSurface
        disabled={!live}
        onClick={() => live && fillOrderPrice(live)}
        className="flex w-full rounded-md text-start"
      >
        <ShrinkText className={`font-bold text-16 ${usePriceChangeColour(last)}`}>
          <PriceText price={last} decimals={pricePrecision} />
        </ShrinkText>
      </PressableSurface>
      <span className="block text-11 text-secondary tabular-nums">
        <DottedUnderlineText onClick={explainMarkPrice}>
          <span className="sr-only">{t('trade_markPrice')} </span>
          <PriceText price={mark} decimals={pricePrecision} />
        </DottedUnderlineText>
      </span>
    </div>
  );
}
