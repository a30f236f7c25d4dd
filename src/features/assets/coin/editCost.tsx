import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';

/** Lets the user say what the coins of a deposit have cost. Answers whether the exchange took it. */
export async function editCost(coin: string, amount: string): Promise<boolean> {
  const parts = await loadOverlay(() => import('./CostSheet'));
  const isDone =
    parts &&
    (await openOverlay<true>((control) => (
      <parts.CostSheet {...control} coin={coin} amount={amount} />
    )));
  return isDone ?? false;
}
