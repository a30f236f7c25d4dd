import { integerBetween } from '@/lib/read';

/** How many decimals a price or an amount has. The smallest unit of any coin is 18 places down. */
export const precision = integerBetween(0, 18);
