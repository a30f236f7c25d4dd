import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { OrderByHand } from '../agreement/OrderByHand';
import type { ResultCard } from '../cards/ResultCard';
import type { RebalancingPlan } from './RebalancingPlan';
import { RebalancingSheet } from './RebalancingSheet';

/** Shows a plan, or a part of it, and lets it go. What has left marks itself as used. */
export const openRebalancing = (plan: RebalancingPlan, card: ResultCard, actionKey: string) =>
  openSheet<void>({
    title: l10nTranslate('ai_aiRebalancePlanTitle'),
    action: (leave) => (
      <OrderByHand symbol={plan.positions.find(({ symbol }) => symbol)?.symbol} onLeave={leave} />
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
