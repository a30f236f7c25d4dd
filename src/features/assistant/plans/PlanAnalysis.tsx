import { useText } from '@/texts';
import { Markdown } from '@/ui-kit/Markdown/Markdown';
import { openAnswerLink } from '../openAnswerLink';
import type { PlanItem } from './PlanItem';

/** Explains why the assistant advises a plan. */
export function PlanAnalysis({ item: { symbol, reason, analysis } }: { item: PlanItem }) {
  const t = useText();
  return (
    <div className="space-y-3 text-14">
      {reason && (
        <>
          <h4 className="font-semibold">
            {symbol
              ? t('ai_aiTradingPlanAnalysisSummaryTitle', { symbol })
              : t('ai_aiTradingPlanAnalysisSummaryTitleFallback')}
          </h4>
          <p className="text-secondary">{reason}</p>
        </>
      )}
      {analysis && (
        <>
          <h4 className="font-semibold">{t('ai_aiTradingPlanDetailLogicTitle')}</h4>
          <Markdown text={analysis} onLink={openAnswerLink} className="text-secondary" />
        </>
      )}
    </div>
  );
}
