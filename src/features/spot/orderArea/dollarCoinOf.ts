import { quoteCoinOf } from '@/data/markets';

/** By which rate prices of a pair become the user's own currency. */
export const dollarCoinOf = (symbol: string): 'USDT' | 'USDC' =>
  quoteCoinOf('spot', symbol) === 'USDC' ? 'USDC' : 'USDT';
