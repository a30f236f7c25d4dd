import { text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** The one that was deposited, or looked at, last; empty before that. */
export const lastDepositCoin = storedChoice('key_lastDepositCoin', text, '', { of: 'user' });
