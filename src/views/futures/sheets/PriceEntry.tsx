import type { Ref } from 'react';
import type { Contract } from '@/data/futures/account';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Choice } from '@/ui-kit/Choice/Choice';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

/** Where nobody knows the decimals of a contract's prices, any may be typed. */
const MOST_PLACES = 8;

export const priceDecimals = ({ pricePrecision }: Contract) => pricePrecision ?? MOST_PLACES;

interface PriceEntryProps {
  readonly contract: Contract;
  /** Null at market. */
  readonly price: string | null;
  readonly onChange: (price: string | null) => void;
  /** What the field begins with when the user turns from the market to a limit. */
  readonly usual: string;
  /** The field of the limit price. */
  readonly ref?: Ref<HTMLInputElement>;
}

/** A limit price, or the best that the market gives. */
export function PriceEntry({ contract, price, onChange, usual, ref }: PriceEntryProps) {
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
      <Choice
        chosen={isMarket}
        onClick={() => onChange(isMarket ? usual : null)}
        className="h-11 w-18 shrink-0 rounded-[10px] border px-1 text-14"
      >
        <ShrinkText>{t('trade_orderMarket')}</ShrinkText>
      </Choice>
    </div>
  );
}
