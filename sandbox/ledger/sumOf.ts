import { Decimal } from '@/lib/decimal';

export const ZERO = new Decimal(0);

export const sumOf = <Item>(items: readonly Item[], amountOf: (item: Item) => Decimal): Decimal =>
  items.reduce((sum, item) => sum.plus(amountOf(item)), ZERO);
