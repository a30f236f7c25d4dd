import { push } from '@/navigation';

/** Determines which coins are available, and which recent choices are offered. */
export type CoinPurpose = 'deposit' | 'withdraw' | 'transfer' | 'addAddress';

/**
 * Lets the user choose a coin. Resolves to its `coinName`: `const coin = await
 * chooseCoin('withdraw')`.
 */
export const chooseCoin = (purpose: CoinPurpose): Promise<string | undefined> =>
  push('/assetSearch', { selectType: purpose, selectJumpType: 'callBlock' });
