import type { EarnProduct } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';

/** The one with the highest rate that can be subscribed now; of equal ones the first. */
export function bestOf(products: readonly EarnProduct[]): EarnProduct | undefined {
  const onSale = products.filter(({ status }) => status === 'SUBSCRIBING');
  const [best] = (onSale.length > 0 ? onSale : products).toSorted((one, other) =>
    toDecimalOrZero(other.annualRate).cmp(toDecimalOrZero(one.annualRate)),
  );
  return best;
}
