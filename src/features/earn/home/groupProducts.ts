import type { EarnProduct, EarnProductType } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatEarnRate } from '../products/formatEarnRate';

export interface EarnProductFilter {
  /** Whether to show only coins that the user holds. */
  readonly showsOnlyHeld: boolean;
  /** Empty string for all coins. */
  readonly coin: string;
  readonly type: EarnProductType | 'all';
}

export const NO_PRODUCT_FILTER: EarnProductFilter = { showsOnlyHeld: false, coin: '', type: 'all' };

export interface ProductGroup {
  readonly coin: string;
  readonly products: readonly EarnProduct[];
}

/**
 * Returns the products that match the filter, grouped by coin. Keeps the order in which the coins
 * first appear.
 */
export function groupProducts(
  products: readonly EarnProduct[],
  { showsOnlyHeld, coin, type }: EarnProductFilter,
  heldCoins: ReadonlySet<string>,
): readonly ProductGroup[] {
  const matching = products.filter(
    (product) =>
      (coin === '' || product.coin === coin) &&
      (!showsOnlyHeld || heldCoins.has(product.coin)) &&
      (type === 'all' || product.productType === type),
  );
  return [...new Set(matching.map((product) => product.coin))].map((name) => ({
    coin: name,
    products: matching.filter((product) => product.coin === name),
  }));
}

const DECIMALS = 2;

/** Formats the range of rates: "1.50%-3.20%", or "1.50%" if all are equal. */
export function formatRateRange({ products }: ProductGroup): string {
  const rates = products
    .flatMap(({ annualRate }) => (annualRate === null ? [] : [toDecimalOrZero(annualRate)]))
    .sort((one, other) => one.cmp(other));
  const [lowest, highest] = [
    formatEarnRate(rates[0], DECIMALS),
    formatEarnRate(rates.at(-1), DECIMALS),
  ];
  return lowest === highest ? lowest : `${lowest}-${highest}`;
}
