import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';

/**
 * Asks the user for the purchase price of a deposit's coins. Returns whether the exchange has
 * accepted it.
 */
export async function editDepositCost(coin: string, amount: string): Promise<boolean> {
  const module = await loadOverlay(() => import('./DepositCostSheet'));
  const isDone =
    module &&
    (await openOverlay<true>((control) => (
      <module.DepositCostSheet {...control} coin={coin} amount={amount} />
    )));
  return isDone ?? false;
}
