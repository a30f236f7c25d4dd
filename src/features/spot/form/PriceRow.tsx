import { useRef } from 'react';
import { currentSpotSymbol } from '@/data/spot';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { usePrefilledPrice } from '@/views/trade';
import { AmountFieldWithFiatValue } from './AmountFieldWithFiatValue';
import type { SpotFormProps } from './SideAndType';
import { updateAutofilledPrice } from './spotOrderForms';

/** Maximum number of decimals in a price if the exchange sends no precision for the pair. */
const DEFAULT_MAX_DECIMALS = 8;

interface PriceRowProps extends SpotFormProps {
  readonly switchesType: boolean;
}

/** Price of a limit order, and a button that switches to a market order. */
export function PriceRow({ form, switchesType }: PriceRowProps) {
  const t = useText();
  const { isLimit, setIsLimit } = form;
  return (
    <div className="flex gap-1.5">
      {isLimit ? (
        <PriceInput form={form} />
      ) : (
        <p className="flex h-11 min-w-0 flex-1 items-center rounded-[10px] bg-fill px-3 text-14 text-secondary">
          {t('trade_marketPrice')}
        </p>
      )}
      <PressableSurface
        aria-pressed={!isLimit}
        disabled={!switchesType}
        onClick={() => setIsLimit(!isLimit)}
        className={`flex h-11 w-11 shrink-0 items-center justify-center rounded-[10px] border px-1 text-12 transition-colors ${isLimit ? 'border-transparent bg-fill text-secondary' : 'border-accent text-accent'}`}
      >
        <ShrinkText wraps min={8} className="text-center leading-tight">
          {t('trade_orderMarket')}
        </ShrinkText>
      </PressableSurface>
    </div>
  );
}

/** Starts with the last price, and returns to it if the user leaves the field empty. */
function PriceInput({ form }: SpotFormProps) {
  const t = useText();
  const { kind, symbol, price, lastPrice, isPriceLive, quote, pricePrecision, typePrice } = form;
  const field = useRef<HTMLInputElement>(null);
  const edit = (change: (price: string) => string) => {
    if (symbol === currentSpotSymbol()) updateAutofilledPrice(kind, change);
  };
  usePrefilledPrice({
    field,
    price,
    lastPrice,
    isLive: isPriceLive,
    decimals: pricePrecision,
    edit,
  });
  return (
    <AmountFieldWithFiatValue
      ref={field}
      coin={quote}
      // The side-by-side forms have no room for the coin. The order book above them shows it.
      label={kind === 'bothSides' ? `${t('trade_price')} (${quote})` : t('trade_price')}
      labelInside
      value={price}
      onChange={typePrice}
      decimals={pricePrecision ?? DEFAULT_MAX_DECIMALS}
    />
  );
}
