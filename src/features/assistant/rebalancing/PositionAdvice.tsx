import type { ComponentType } from 'react';
import { useText } from '@/texts';
import { AddPositionAdvice } from './advice/AddPositionAdvice';
import type { AdviceProps } from './advice/AdviceFrame';
import { LeverageAdvice } from './advice/LeverageAdvice';
import { ReduceAdvice } from './advice/ReduceAdvice';
import { StopLossAdvice } from './advice/StopLossAdvice';
import { PositionHead } from './PositionHead';
import type { AdvisedPosition } from './RebalancingPlan';
import type { StepKind } from './steps';

const ADVICE: Readonly<Record<StepKind, ComponentType<AdviceProps>>> = {
  reducePosition: ReduceAdvice,
  reduceLeverage: LeverageAdvice,
  addPosition: AddPositionAdvice,
  setStopLoss: StopLossAdvice,
};

/** Shows a position and the steps that the assistant advises for it. */
export function PositionAdvice({ position }: { readonly position: AdvisedPosition }) {
  const t = useText();
  return (
    <article className="space-y-3">
      <h3 className="font-bold text-16">{t('ai_aiRebalanceTitle')}</h3>
      <PositionHead position={position} />
      {position.steps.map((step, index) => {
        const Advice = ADVICE[step.kind];
        // biome-ignore lint/suspicious/noArrayIndexKey: a plan doesn't change
        return <Advice key={index} position={position} step={step} />;
      })}
      {!position.hasSteps && <p className="text-14">{t('ai_aiRebalancePositionSafeTips')}</p>}
    </article>
  );
}
