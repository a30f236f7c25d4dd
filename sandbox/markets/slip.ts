import type { Decimal } from '@/lib/decimal';

/** What is there moves with the prices: who asks for all of it may get so much less. */
export const SLIP = 0.01;

/** More than there is, but meant for all of it. */
export const isMeantForAll = (asked: Decimal, there: Decimal): boolean =>
  asked.gt(there) && asked.times(1 - SLIP).lte(there);
