import type { QueryClient } from '@tanstack/react-query';
import { checkFuturesAccountOpen } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { OrderByHand } from '../agreement/OrderByHand';
import { canStillFollow } from '../cards/usedActions';
import { alignModes } from './alignModes';
import { PlanOrderSheet } from './PlanOrderSheet';
import type { PlanToOrder } from './usePlanOrder';

interface Way {
  /** Asked before anything changes. */
  readonly isStillOpen: () => boolean;
  /** Makes room for the futures page. */
  readonly closePanel: () => void;
}

/** From the tap on a plan to the sheet that lets its order go. */
export async function orderPlan(
  client: QueryClient,
  planned: PlanToOrder,
  { isStillOpen, closePanel }: Way,
): Promise<void> {
  const { contract, plan } = planned;
  if (!checkFuturesAccountOpen()) return;
  const isHere = watchPlace();
  // Another tab may have been quicker.
  if (!(await canStillFollow(planned.actionKey, planned.writtenAt))) return;
  if (!(await alignModes(client, contract, plan.modes, isStillOpen))) return;
  if (!isHere()) return;
  await openSheet<void>({
    title: l10nTranslate('ai_aiOneClickOrderTitle'),
    action: (closeSheet) => (
      <OrderByHand symbol={contract.symbol} closings={[closeSheet, closePanel]} />
    ),
    content: (close) => <PlanOrderSheet planned={planned} onDone={() => close(undefined)} />,
  });
}
