import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { ActionBar } from '../cards/ActionBar';
import type { CardProps } from '../cards/ResultCard';
import { choiceKey, UNAVAILABLE_TEXTS, useCardActionState } from '../cards/usedActions';
import { useStartAnalysis } from '../chat/useStartAnalysis';
import { usePanel } from '../panel/PanelContext';
import { openRebalancing } from './openRebalancing';
import { PositionAdvice } from './PositionAdvice';
import { planOfKind, type RebalancingPlan } from './RebalancingPlan';
import { STEP_KINDS, STEPS } from './steps';
import { usePlanWithSymbols } from './usePlanWithSymbols';

/** Order of the buttons for single kinds of steps. Those that reduce the risk come first. */
const SINGLE_STEP_KINDS = STEP_KINDS.toSorted(
  (one, other) => Number(one === 'addPosition') - Number(other === 'addPosition'),
);

/**
 * Shows the steps that the assistant advises for the user's positions. The user can carry out the
 * whole plan, or only one kind of step.
 */
export function RebalancingCard({ card, content }: CardProps<RebalancingPlan>) {
  const plan = usePlanWithSymbols(content);
  const t = useText();
  const panel = usePanel();
  const state = useCardActionState(choiceKey(card.key), card.writtenAt);
  const { positions } = plan;
  if (positions.length > 0 && !positions.some(({ hasSteps }) => hasSteps)) return <AllSafe />;
  const kinds = new Set(positions.flatMap(({ steps }) => steps.map(({ kind }) => kind)));
  const open = async (part: RebalancingPlan) => {
    await openRebalancing(part, {
      card,
      actionKey: choiceKey(card.key),
      closePanel: panel.close,
    });
    // The sheet itself marks the action as used when the steps are sent.
    return false;
  };
  const singleKindActions = SINGLE_STEP_KINDS.filter((kind) => kinds.has(kind)).map((kind) => ({
    id: `rebalance-only-${kind}`,
    label: t(STEPS[kind].onlyLabel),
    run: () => open(planOfKind(plan, kind)),
  }));
  const executeAll = { id: 'rebalance-execute-all', label: t('ai_aiExecuteAllPlans') };
  return (
    <div className="space-y-4">
      <div className="divide-y *:py-4 *:first:pt-0 *:last:pb-0">
        {positions.map((position, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a plan doesn't change
          <PositionAdvice key={index} position={position} />
        ))}
      </div>
      {kinds.size > 0 && (
        <div className="space-y-1.5">
          <ActionBar
            cardKey={card.key}
            writtenAt={card.writtenAt}
            actions={[{ ...executeAll, run: () => open(plan) }, ...singleKindActions]}
            allowsOnlyOne
          />
          {state !== 'open' && (
            <p className="text-12 text-tertiary">{t(UNAVAILABLE_TEXTS[state])}</p>
          )}
        </div>
      )}
    </div>
  );
}

function AllSafe() {
  const t = useText();
  const startAnalysis = useStartAnalysis();
  const { isBusy, run } = useBusy({ blocksPage: false });
  return (
    <div className="space-y-3">
      <p className="text-14">{t('ai_aiRebalanceAllSafeTips')}</p>
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={t('ai_aiFunctionMenuTitle2')}
        loading={isBusy}
        onClick={() => void run(() => startAnalysis('RECOMMENDED_TRADING_PLAN_GENERATION'))}
      />
    </div>
  );
}
