import { push } from '@/navigation';

/** What a coin is chosen for: it decides which ones can be, and whose last choices are offered. */
export type CoinPurpose = 'deposit' | 'withdraw' | 'transfer' | 'addAddress';

/** Lets the user choose a coin: `const coin = await chooseCoin('withdraw')`, its `coinName`. */
export const chooseCoin = (purpose: CoinPurpose): Promise<string | undefined> =>
  push('/assetSearch', { selectType: purpose, selectJumpType: 'callBlock' });
