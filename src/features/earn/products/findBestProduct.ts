import type { EarnProduct } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';

/**
 * Returns the product with the highest rate among those on sale, or among all if none is on sale.
 * Of equal ones, the first.
 */
export function findBestProduct(products: readonly EarnProduct[]): EarnProduct | undefined {
  const onSale = products.filter(({ status }) => status === 'SUBSCRIBING');
  const [best] = (onSale.length > 0 ? onSale : products).toSorted((one, other) =>
    toDecimalOrZero(other.annualRate).cmp(toDecimalOrZero(one.annualRate)),
  );
  return best;
}
