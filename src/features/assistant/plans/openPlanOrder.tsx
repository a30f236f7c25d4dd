import type { QueryClient } from '@tanstack/react-query';
import { checkFuturesAccountOpen } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ManualOrderLink } from '../agreement/ManualOrderLink';
import { canStillFollow } from '../cards/usedActions';
import { applyPlanModes } from './applyPlanModes';
import { PlanOrderSheet } from './PlanOrderSheet';
import type { PlanToOrder } from './usePlanOrder';

interface OpenPlanOrderOptions {
  /** Returns whether the plan can still be ordered. Called before any setting changes. */
  readonly canStillOrder: () => boolean;
  /** Closes the assistant's panel, which would cover the futures page. */
  readonly closePanel: () => void;
}

/** Prepares the account for a plan, then opens the sheet that sends its order. */
export async function openPlanOrder(
  client: QueryClient,
  planToOrder: PlanToOrder,
  { canStillOrder, closePanel }: OpenPlanOrderOptions,
): Promise<void> {
  const { contract, plan } = planToOrder;
  if (!checkFuturesAccountOpen()) return;
  const isStillHere = createStillHereCheck();
  // The plan may have been ordered in another tab.
  if (!(await canStillFollow(planToOrder.actionKey, planToOrder.writtenAt))) return;
  if (!(await applyPlanModes(client, contract, plan.modes, canStillOrder))) return;
  if (!isStillHere()) return;
  await openSheet<void>({
    title: l10nTranslate('ai_aiOneClickOrderTitle'),
    action: (closeSheet) => (
      <ManualOrderLink symbol={contract.symbol} closeFunctions={[closeSheet, closePanel]} />
    ),
    content: (close) => (
      <PlanOrderSheet planToOrder={planToOrder} onDone={() => close(undefined)} />
    ),
  });
}
