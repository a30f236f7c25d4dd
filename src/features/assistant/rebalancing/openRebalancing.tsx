import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { OrderByHand } from '../agreement/OrderByHand';
import type { ResultCard } from '../cards/ResultCard';
import type { RebalancingPlan } from './RebalancingPlan';
import { RebalancingSheet } from './RebalancingSheet';

interface Way {
  readonly card: ResultCard;
  /** Under which it marks itself as used once it has left. */
  readonly actionKey: string;
  /** Makes room for the futures page. */
  readonly closePanel: () => void;
}

/** Shows a plan, or a part of it, and lets it go. */
export const openRebalancing = (plan: RebalancingPlan, { card, actionKey, closePanel }: Way) =>
  openSheet<void>({
    title: l10nTranslate('ai_aiRebalancePlanTitle'),
    height: 'full',
    action: (closeSheet) => (
      <OrderByHand
        symbol={plan.positions.find(({ symbol }) => symbol)?.symbol}
        closings={[closeSheet, closePanel]}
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
