import type { Contract } from '@/data/futuresAccount';
import { useFullTicker } from '@/data/markets';
import { l10nTranslate, useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { fillOrderPrice } from '../form/formStore';

const explainMarkPrice = () =>
  showTip({
    title: l10nTranslate('trade_markPrice'),
    message: l10nTranslate('trade_handicapTips'),
    confirmText: l10nTranslate('trade_oK'),
  });

/** Between the sides of the book: the last price, which a tap orders at, and the mark price. */
export function Prices({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const { symbol, pricePrecision } = contract;
  const last = useFullTicker('future', symbol, (ticker) => ticker?.close);
  const rose = useFullTicker('future', symbol, (ticker) => ticker?.rose);
  const mark = useFullTicker('future', symbol, (ticker) => ticker?.signPrice);
  return (
    <div className="py-0.5">
      <PressableSurface
        disabled={!last}
        onClick={() => last && fillOrderPrice(last)}
        className="block w-full rounded-md text-start"
      >
        <PriceText
          price={last}
          places={pricePrecision}
          className={`block truncate font-bold text-16 ${signedValueColour(rose, 'text-primary')}`}
        />
      </PressableSurface>
      <span className="block text-11 text-secondary tabular-nums">
        <DottedUnderlineText onClick={explainMarkPrice}>
          <span className="sr-only">{t('trade_markPrice')} </span>
          <PriceText price={mark} places={pricePrecision} />
        </DottedUnderlineText>
      </span>
    </div>
  );
}
