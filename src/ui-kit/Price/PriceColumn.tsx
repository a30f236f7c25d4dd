import { PriceText } from './PriceText';

interface PriceColumnProps {
  price: string | null | undefined;
  places: number | undefined;
  /** The second line, such as the price in the user's currency. */
  second?: string | null;
}

/** The price in a market row; "--" where it isn't known. */
export function PriceColumn({ price, places, second }: PriceColumnProps) {
  return (
    // Not `text-end`: the figures inside run from left to right in every language.
    <span className="min-w-0 text-right rtl:text-left">
      <PriceText
        price={price}
        places={places}
        className={`block font-semibold text-14 ${price ? '' : 'text-hint'}`}
      />
      {second !== undefined && (
        <span dir="ltr" className="mt-0.5 block h-4 truncate text-11 text-tertiary tabular-nums">
          {second ?? '--'}
        </span>
      )}
    </span>
  );
}
