import { tradedCoin, useSymbol } from '@/data/markets';
import { useCoinLabel } from './useCoinLabel';

/**
 * Returns the pair in which a coin is traded for USDT. The pair of a renamed coin may contain its
 * new name.
 */
export function useDollarPair(coin: string) {
  const name = useCoinLabel(coin);
  const pairWithOldName = useSymbol('spot', `${coin}USDT`.toUpperCase());
  const pairWithNewName = useSymbol('spot', `${name}USDT`.toUpperCase());
  return (
    pairWithOldName ??
    (pairWithNewName && tradedCoin(pairWithNewName) === coin ? pairWithNewName : undefined)
  );
}
