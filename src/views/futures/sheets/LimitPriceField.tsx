import type { Ref } from 'react';
import type { Contract } from '@/data/futures/account';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

/** Number of decimals that can be typed if the contract's precision isn't known. */
const MAX_DECIMALS = 8;

export const priceDecimals = ({ pricePrecision }: Contract) => pricePrecision ?? MAX_DECIMALS;

interface LimitPriceFieldProps {
  readonly contract: Contract;
  /** Null for a market order. */
  readonly price: string | null;
  readonly onChange: (price: string | null) => void;
  /** Initial text of the field when the user switches from market to limit. */
  readonly defaultPrice: string;
  /** Ref to the field for the limit price. */
  readonly ref?: Ref<HTMLInputElement>;
}

/** Field for a limit price, with a button that switches to the market price. */
export function LimitPriceField({
  contract,
  price,
  onChange,
  defaultPrice,
  ref,
}: LimitPriceFieldProps) {
  const t = useText();
  const isMarket = price === null;
  return (
    <div className="flex gap-2">
      {isMarket ? (
        <p className="flex h-11 min-w-0 flex-1 items-center rounded-[10px] bg-fill px-3 text-14 text-secondary">
          {t('trade_bestMarketPrice')}
        </p>
      ) : (
        <AmountField
          ref={ref}
          className="min-w-0 flex-1"
          label={t('trade_orderPrice')}
          labelInside
          value={price}
          onChange={onChange}
          decimals={priceDecimals(contract)}
          unit={contract.quote}
        />
      )}
      <ChoiceButton
        selected={isMarket}
        onClick={() => onChange(isMarket ? defaultPrice : null)}
        className="h-11 w-18 shrink-0 rounded-[10px] border px-1 text-14"
      >
        <ShrinkText>{t('trade_orderMarket')}</ShrinkText>
      </ChoiceButton>
    </div>
  );
}
