import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ManualOrderLink } from '../agreement/ManualOrderLink';
import type { ResultCard } from '../cards/ResultCard';
import type { RebalancingPlan } from './RebalancingPlan';
import { RebalancingSheet } from './RebalancingSheet';

interface OpenRebalancingOptions {
  readonly card: ResultCard;
  /** Key under which the plan is marked as used when it is sent. */
  readonly actionKey: string;
  /** Closes the assistant's panel, which would cover the futures page. */
  readonly closePanel: () => void;
}

/** Opens the sheet that shows a plan, or a part of it, and carries it out. */
export const openRebalancing = (
  plan: RebalancingPlan,
  { card, actionKey, closePanel }: OpenRebalancingOptions,
) =>
  openSheet<void>({
    title: l10nTranslate('ai_aiRebalancePlanTitle'),
    height: 'full',
    action: (closeSheet) => (
      <ManualOrderLink
        symbol={plan.positions.find(({ symbol }) => symbol)?.symbol}
        closeFunctions={[closeSheet, closePanel]}
      />
    ),
    content: (close) => (
      <RebalancingSheet
        plan={plan}
        card={card}
        actionKey={actionKey}
        onClose={() => close(undefined)}
      />
    ),
  });
