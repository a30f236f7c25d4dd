import { text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/** Coin that the user has last deposited or viewed; empty at first. */
export const lastDepositCoin = storedSetting('key_lastDepositCoin', text, '', { of: 'user' });
