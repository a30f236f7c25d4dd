/*
 * Shows the price fields that suit the order type. A market order gets only a fixed text, a limit
 * order a price field or the best price, and a trigger order a trigger price plus either a limit
 * price or the market price. Typed values go straight to the form store. The limit price can also
 * be filled in from the last price, which LimitPrice arranges.
 */
import { useRef } from 'react';
import { currentFuturesSymbol } from '@/data/futures/account';
import { useFullTicker } from '@/data/markets';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { usePrefilledPrice } from '@/views/trade';
import type { FuturesFormProps } from './FuturesFormProps';
import { changePrefilledPrice, editForm } from './formStore';

/** Maximum number of decimals if the contract's price precision is unknown. */
const DEFAULT_MAX_DECIMALS = 8;

/**
 * Flips only the flag. The price stays in the form and is there again when the best price is
 * switched off.
 */
const toggleBestPrice = () => editForm((form) => ({ ...form, usesBestPrice: !form.usesBestPrice }));

/** Price of the order and, for trigger orders, the trigger price. */
export function PriceInputs({ view }: FuturesFormProps) {
  const t = useText();
  const { form, contract } = view;
  const { type, triggersMarket, usesBestPrice } = form;
  if (type === 'market') {
    return (
      <div className="flex">
        <FixedPriceText />
      </div>
    );
  }
  // While the best price is on, the text in place of the field can be tapped as well as the
  // button, and both lead back to the field. LimitPrice isn't mounted then, so it fills in no
  // price.
  if (type === 'limit') {
    return (
      <div className="flex gap-1.5">
        {usesBestPrice ? (
          <PressableSurface
            onClick={toggleBestPrice}
            className="flex min-w-0 flex-1 rounded-[10px]"
          >
            <FixedPriceText text={t('trade_tradeBBO')} />
          </PressableSurface>
        ) : (
          <LimitPrice view={view} />
        )}
        <PriceChoice selected={usesBestPrice} label="BBO" onClick={toggleBestPrice} />
      </div>
    );
  }
  // Only trigger orders get here. The trigger price is needed in both cases; the second row
  // decides what happens once it is reached.
  return (
    <>
      <AmountField
        label={`${t('trade_triggerPrice')} (${contract.quote})`}
        labelInside
        value={form.triggerPrice}
        onChange={(triggerPrice) => editForm((current) => ({ ...current, triggerPrice }))}
        decimals={contract.pricePrecision ?? DEFAULT_MAX_DECIMALS}
      />
      <div className="flex gap-1.5">
        {triggersMarket ? <FixedPriceText /> : <LimitPrice view={view} />}
        <PriceChoice
          selected={triggersMarket}
          label={t('trade_orderMarket')}
          onClick={() => editForm((current) => ({ ...current, triggersMarket: !triggersMarket }))}
        />
      </div>
    </>
  );
}

/** Text in place of the price field, for orders at the market price or the best price. */
const FixedPriceText = ({ text }: { readonly text?: string }) => {
  const t = useText();
  return (
    <span className="flex h-11 min-w-0 flex-1 items-center rounded-[10px] bg-fill px-3 text-14 text-secondary">
      <ShrinkText>{text ?? t('trade_marketPrice')}</ShrinkText>
    </span>
  );
};

interface PriceChoiceProps {
  readonly selected: boolean;
  readonly label: string;
  readonly onClick: () => void;
}

/**
 * Takes the label out of the props to render it as shrinking text, since the button has a fixed
 * size and translations differ in length.
 */
const PriceChoice = ({ label, ...choice }: PriceChoiceProps) => (
  <ChoiceButton
    {...choice}
    className="flex h-11 w-11 shrink-0 items-center justify-center rounded-[10px] border px-1 text-12"
  >
    <ShrinkText wraps min={8} className="text-center leading-tight">
      {label}
    </ShrinkText>
  </ChoiceButton>
);

function LimitPrice({ view: { form, contract } }: FuturesFormProps) {
  const t = useText();
  const { symbol, quote, pricePrecision } = contract;
  const field = useRef<HTMLInputElement>(null);
  // Empty until there is a ticker for the contract.
  const lastPrice = useFullTicker('future', symbol, (ticker) => ticker?.close) ?? '';
  const isLive = useFullTicker('future', symbol, (ticker) => ticker?.isLive ?? false);
  // The form store holds one form, and the change carries no symbol. If another contract has
  // become the current one, the change is dropped, or this contract's price would end up in the
  // other's form.
  const edit = (change: (price: string) => string) => {
    if (symbol === currentFuturesSymbol()) changePrefilledPrice(change);
  };
  // Gets the precision without the fallback of DEFAULT_MAX_DECIMALS, which applies only to what
  // can be typed.
  usePrefilledPrice({
    field,
    price: form.price,
    lastPrice,
    isLive,
    decimals: pricePrecision,
    edit,
  });
  // Typing sets both prices, which marks the price as the user's own: after typing 100, price and
  // typedPrice are both 100. isSameForm ignores price, so it notices the edit only through
  // typedPrice.
  return (
    <AmountField
      ref={field}
      label={`${t('trade_price')} (${quote})`}
      labelInside
      value={form.price}
      onChange={(price) => editForm((current) => ({ ...current, price, typedPrice: price }))}
      decimals={pricePrecision ?? DEFAULT_MAX_DECIMALS}
    />
  );
}
