/*
 * Combines a coin's icon with its display name, and falls back to the code in `coin` when that
 * name is missing or empty.
 */
import { useCoin } from '@/data/markets';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';

/** The title of a coin's page. */
export function CoinTitle({ coin }: { readonly coin: string }) {
  const known = useCoin(coin);
  return (
    <h1 className="flex min-w-0 items-center gap-1.5 font-bold text-18">
      <CoinIcon coin={coin} source={known?.icon} size={20} />
      <span className="truncate">{known?.showName || coin}</span>
    </h1>
  );
}
