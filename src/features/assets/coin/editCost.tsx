import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';

/**
 * Asks the user for the purchase price of a deposit's coins. Returns whether the exchange has
 * accepted it.
 */
export async function editCost(coin: string, amount: string): Promise<boolean> {
  const module = await loadOverlay(() => import('./CostSheet'));
  const isDone =
    module &&
    (await openOverlay<true>((control) => (
      <module.CostSheet {...control} coin={coin} amount={amount} />
    )));
  return isDone ?? false;
}
