import { useEffect, useRef } from 'react';
import { fillOrderPrice } from '@/data/spotOrders';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import type { FormProps } from './SideAndType';
import { WorthField } from './WorthField';

interface PriceRowProps extends FormProps {
  readonly switchesType: boolean;
}

/** The price of a limit order, and beside it the way to take the market's instead. */
export function PriceRow({ form, switchesType }: PriceRowProps) {
  const t = useText();
  const { isLimit, chooseType } = form;
  return (
    <div className="flex gap-2">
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
        onClick={() => chooseType(!isLimit)}
        className={`h-11 w-13 shrink-0 rounded-[10px] border text-12 transition-colors ${isLimit ? 'border-transparent bg-fill text-secondary' : 'border-accent text-accent'}`}
      >
        {t('trade_orderMarket')}
      </PressableSurface>
    </div>
  );
}

/** Begins with the last price, and returns to it when it is left empty. */
function PriceInput({ form }: FormProps) {
  const t = useText();
  const { kind, price, lastPrice, quote, pricePrecision, typePrice } = form;
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    const isTyping = document.activeElement === field.current;
    if (!price && lastPrice && !isTyping) fillOrderPrice(kind, lastPrice);
  }, [kind, price, lastPrice]);
  return (
    <WorthField
      ref={field}
      coin={quote}
      label={`${t('trade_price')} (${quote})`}
      labelInside
      value={price}
      onChange={typePrice}
      decimals={pricePrecision}
    />
  );
}
