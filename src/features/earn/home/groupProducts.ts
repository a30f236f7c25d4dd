import type { EarnProduct, EarnProductType } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { earnRate } from '../products/earnRate';

export interface HomeFilter {
  /** Only coins that the user has something of. */
  readonly isHeld: boolean;
  /** Empty for all coins. */
  readonly coin: string;
  readonly type: EarnProductType | 'all';
}

export const ALL_PRODUCTS: HomeFilter = { isHeld: false, coin: '', type: 'all' };

/** What there is for one coin. */
export interface ProductGroup {
  readonly coin: string;
  readonly products: readonly EarnProduct[];
}

/** By coin, in the order in which they first appear. */
export function groupProducts(
  products: readonly EarnProduct[],
  { isHeld, coin, type }: HomeFilter,
  held: ReadonlySet<string>,
): readonly ProductGroup[] {
  const wanted = products.filter(
    (one) =>
      (coin === '' || one.coin === coin) &&
      (!isHeld || held.has(one.coin)) &&
      (type === 'all' || one.productType === type),
  );
  return [...new Set(wanted.map((one) => one.coin))].map((name) => ({
    coin: name,
    products: wanted.filter((one) => one.coin === name),
  }));
}

const DECIMALS = 2;

/** "1.50%-3.20%", or one rate where there is no other. */
export function rateRange({ products }: ProductGroup): string {
  const rates = products
    .flatMap(({ annualRate }) => (annualRate === null ? [] : [toDecimalOrZero(annualRate)]))
    .sort((one, other) => one.cmp(other));
  const [lowest, highest] = [earnRate(rates[0], DECIMALS), earnRate(rates.at(-1), DECIMALS)];
  return lowest === highest ? lowest : `${lowest}-${highest}`;
}
