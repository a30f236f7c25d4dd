import { useState } from 'react';
import { useFuturesPositions, useLiveFuturesAccount } from '@/data/futures/account';
import { useLiveFuturesOrders } from '@/data/futures/orders';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { AgreementFooter } from '../agreement/AgreementFooter';
import type { ResultCard } from '../cards/ResultCard';
import { UNAVAILABLE_TEXTS, useCardActionState } from '../cards/usedActions';
import { unsentSteps } from './failedSteps';
import { PositionHead } from './PositionHead';
import type { RebalancingPlan } from './RebalancingPlan';
import { StepBlock } from './StepBlock';
import { stepContent } from './stepContent';
import { STEP_KINDS, STEPS, type StepKind } from './steps';
import { useExecution } from './useExecution';
import { type PlannedStep, sendableSteps, usePlannedSteps } from './usePlannedSteps';
import { usePlanWithSymbols } from './usePlanWithSymbols';

interface RebalancingSheetProps {
  readonly plan: RebalancingPlan;
  readonly card: ResultCard;
  readonly actionKey: string;
  readonly onClose: () => void;
}

/**
 * Returns whether the step adds to a position, but the plan doesn't say how much. No step is sent
 * then: without the addition, the account would end up in a different state than planned.
 */
const isIncomplete = ({ step, matched, values }: PlannedStep) =>
  step.kind === 'addPosition' && matched !== null && !values && !step.addition?.size;

/** Shows all steps of a plan by kind, and sends them together. */
export function RebalancingSheet({
  plan: receivedPlan,
  card,
  actionKey,
  onClose,
}: RebalancingSheetProps) {
  const t = useText();
  const plan = usePlanWithSymbols(receivedPlan);
  useLiveFuturesAccount();
  useLiveFuturesOrders();
  const currentSteps = usePlannedSteps(plan);
  /**
   * Steps as they were sent. They stay displayed until the outcome is known, although the positions
   * are already changing.
   */
  const [sentSteps, setSentSteps] = useState<readonly PlannedStep[] | null>(null);
  const steps = sentSteps ?? currentSteps;
  const kinds = STEP_KINDS.filter((kind) => steps.some(({ step }) => step.kind === kind));
  const [selectedKind, selectKind] = useState<StepKind | undefined>(kinds[0]);
  const sendable = sendableSteps(steps);
  const isWholePlan = !plan.isPart && sendable.length === steps.length;
  const { execute, isLeverageMissing } = useExecution({
    card,
    actionKey,
    steps: sendable,
    notSent: unsentSteps(steps),
    isWholePlan,
    onClose,
  });
  const { isBusy, run } = useBusy();
  const send = () =>
    run(async () => {
      setSentSteps(currentSteps);
      await execute?.();
      setSentSteps(null);
    });
  const hasIncompleteStep = steps.some(isIncomplete);
  const state = useCardActionState(actionKey, card.writtenAt);
  // While the steps are being sent, the plan already counts as used, which must not be displayed as
  // a problem.
  const isUnavailable = state !== 'open' && !isBusy;
  const hasLoadedPositions = useFuturesPositions() !== undefined;
  const findRemark = () => {
    if (isUnavailable) return UNAVAILABLE_TEXTS[state];
    if (!hasLoadedPositions) return 'ai_positionsUnknown';
    if (hasIncompleteStep) return 'ai_aiTradingPlanInvalidSuggestedPosition';
    if (sendable.length === 0) return 'ai_nothingToExecute';
    if (isLeverageMissing) return 'ai_leverageUnknown';
    return sendable.length < steps.length ? 'ai_notAllSteps' : null;
  };
  const remark = findRemark();
  return (
    <div className="flex min-h-full flex-col gap-4">
      <div className="space-y-3">
        {plan.positions.map((position, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a plan doesn't change
          <PositionHead key={index} position={position} />
        ))}
      </div>
      {selectedKind && (
        <TabRow
          tabs={kinds.map((kind) => ({ value: kind, label: t(STEPS[kind].label) }))}
          value={selectedKind}
          onChange={selectKind}
        />
      )}
      <div className="flex-1 space-y-4">
        {steps
          .filter(({ step }) => step.kind === selectedKind)
          .map((plannedStep, index) => (
            <StepBlock
              // biome-ignore lint/suspicious/noArrayIndexKey: a plan doesn't change
              key={index}
              content={stepContent(plannedStep, plan.response)}
              problem={plannedStep.problem}
            />
          ))}
      </div>
      <AgreementFooter
        confirmText={t('ai_aiRebalanceDialogConfirm')}
        isBusy={isBusy}
        onConfirm={
          hasIncompleteStep || isUnavailable || sendable.length === 0 || !execute ? undefined : send
        }
        onCancel={onClose}
        remark={remark && t(remark)}
        shakesOnOpen
      />
    </div>
  );
}
