import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { ScoreRing } from '@/ui-kit/Progress/ScoreRing';
import type { ResultCard } from '../cards/ResultCard';
import { usePanel } from '../panel/PanelContext';
import { openPlanOrder } from './openPlanOrder';
import { PlanAnalysis } from './PlanAnalysis';
import { PlanFigures } from './PlanFigures';
import type { AdvisedPlan, PlanItem } from './PlanItem';
import { scoreDisplayOf } from './scoreDisplay';
import { usePlanProblem } from './usePlanProblem';

interface PlanCardProps {
  readonly item: PlanItem;
  readonly plan: AdvisedPlan;
  readonly card: ResultCard;
  /** Unique among the plans of the card. */
  readonly planKey: string;
}

/** Shows a trade that the assistant advises: its score, its figures, and a button to order it. */
export function PlanCard({ item, plan, card, planKey }: PlanCardProps) {
  const t = useText();
  const [isAnalysisOpen, setAnalysisOpen] = useState(false);
  const contract = useSymbol('future', item.symbol);
  const { colour, grade, displayedScore } = scoreDisplayOf(item.score);
  return (
    <article className="space-y-3">
      <header className="flex items-center justify-between gap-3">
        <div>
          <p className="text-12 text-secondary">{t('ai_aiTradingPlanRiskScoreLabel')}</p>
          <h3 className={`font-bold text-18 ${colour}`}>{item.score === null ? '--' : t(grade)}</h3>
        </div>
        <ScoreRing
          label={t('ai_aiTradingPlanTradeScoreLabel')}
          score={displayedScore}
          strokeWidth={5}
          className={colour}
        >
          <b className={`text-14 ${colour}`}>{item.score === null ? '--' : displayedScore}</b>
        </ScoreRing>
      </header>
      <PlanFigures item={item} plan={plan} contract={contract} />
      <PlanActions
        item={item}
        plan={plan}
        card={card}
        planKey={planKey}
        onToggleAnalysis={() => setAnalysisOpen(!isAnalysisOpen)}
        isAnalysisOpen={isAnalysisOpen}
      />
      {isAnalysisOpen && <PlanAnalysis item={item} />}
    </article>
  );
}

interface PlanActionsProps extends PlanCardProps {
  readonly isAnalysisOpen: boolean;
  readonly onToggleAnalysis: () => void;
}

/**
 * Buttons of a plan. If it can't be ordered, the reason is displayed immediately, not only after a
 * tap.
 */
function PlanActions({
  item: { symbol },
  plan,
  card: { writtenAt, sessionId },
  planKey,
  isAnalysisOpen,
  onToggleAnalysis,
}: PlanActionsProps) {
  const t = useText();
  const client = useQueryClient();
  const panel = usePanel();
  const contract = useSymbol('future', symbol);
  const actionKey = `${planKey}:action:one-click-order-${symbol}-${plan.side ?? 'unknown'}`;
  const problem = usePlanProblem({ plan, symbol, actionKey, writtenAt });
  const { isBusy, run } = useBusy();
  const latestProblem = useRef(problem);
  useEffect(() => {
    latestProblem.current = problem;
  });
  const order = () =>
    contract &&
    run(() =>
      openPlanOrder(
        client,
        { plan, contract, actionKey, writtenAt, sessionId },
        {
          canStillOrder: () => latestProblem.current === null,
          closePanel: panel.close,
        },
      ),
    );
  const isLong = plan.side === 'long';
  return (
    <div className="space-y-1.5">
      <div className="flex flex-wrap gap-2">
        {plan.side && (
          <Button
            kind={isLong ? 'rise' : 'fall'}
            size="small"
            fit="loose"
            label={t(isLong ? 'ai_aiTradePlanActionLong' : 'ai_aiTradePlanActionShort')}
            loading={isBusy}
            disabled={problem !== null}
            onClick={order}
          />
        )}
        <Button
          kind="tonal"
          size="small"
          fit="loose"
          label={t('ai_aiTradingPlanAnalysisLogicAction')}
          aria-expanded={isAnalysisOpen}
          onClick={onToggleAnalysis}
        />
      </div>
      {problem && <p className="text-12 text-tertiary">{problem}</p>}
    </div>
  );
}
