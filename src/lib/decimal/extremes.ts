import type { Decimal } from './Decimal';

export const minDecimal = (one: Decimal, other: Decimal) => (one.lte(other) ? one : other);
export const maxDecimal = (one: Decimal, other: Decimal) => (one.gte(other) ? one : other);
