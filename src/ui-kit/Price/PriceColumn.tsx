import { PriceText } from './PriceText';

interface PriceColumnProps {
  price: string | null | undefined;
  decimals: number | undefined;
  /**
   * Second line, such as the price in the user's currency. Null is displayed as "--"; if omitted,
   * there is no second line.
   */
  secondLine?: string | null;
}

/** Price in a market row, or "--" if it isn't known. */
export function PriceColumn({ price, decimals, secondLine }: PriceColumnProps) {
  return (
    // Not `text-end`: the lines inside have `dir="ltr"`, so they would be aligned to the right even
    // on right-to-left pages.
    <span className="min-w-0 text-right rtl:text-left">
      <PriceText
        price={price}
        decimals={decimals}
        className={`block font-semibold text-14 ${price ? '' : 'text-hint'}`}
      />
      {secondLine !== undefined && (
        <span dir="ltr" className="mt-0.5 block h-4 truncate text-11 text-tertiary tabular-nums">
          {secondLine ?? '--'}
        </span>
      )}
    </span>
  );
}
