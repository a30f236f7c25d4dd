import { push } from '@/navigation';

/** Determines which coins are available, and which recent choices are offered. */
export type CoinPurpose = 'deposit' | 'withdraw' | 'transfer' | 'addAddress';

/**
 * Lets the user choose a coin. Resolves to its `coinName`: `const coin = await
 * chooseCoin('withdraw')`.
 */
export const chooseCoin = (purpose: CoinPurpose): Promise<string | undefined> =>
  // With 'callBlock', the page returns the coin instead of opening the deposit or withdrawal page.
  push('/assetSearch', { selectType: purpose, selectJumpType: 'callBlock' });
