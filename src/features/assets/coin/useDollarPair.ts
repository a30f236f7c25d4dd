import { tradedCoin, useCoin, useSymbol } from '@/data/markets';

/** The pair in which a coin is traded for USDT. That of a renamed coin may have its new name. */
export function useDollarPair(coin: string) {
  const name = useCoin(coin)?.showName || coin;
  const own = useSymbol('spot', `${coin}USDT`);
  const renamed = useSymbol('spot', `${name}USDT`);
  return own ?? (renamed && tradedCoin(renamed) === coin ? renamed : undefined);
}
