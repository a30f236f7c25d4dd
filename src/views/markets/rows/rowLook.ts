import { integer } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** How market rows begin: 0 with the name, 1 with the sign of the coin. */
export const rowLook = storedChoice('key_marketItemShowType', integer, 1, { of: 'user' });
