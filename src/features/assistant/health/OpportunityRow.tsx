/*
 * Shows one suggested trade as a list item, with its score both as a bar and as text. A score of
 * 72 fills 0.72 of the bar and reads `72/100`; 0 reads `0/100`, while null gives an empty bar and
 * `--`.
 */
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';
import { SideTag } from '../SideTag';
import type { Opportunity } from './HealthReport';

export function OpportunityRow({ opportunity }: { readonly opportunity: Opportunity }) {
  const t = useText();
  const { symbol, score, side, summary } = opportunity;
  return (
    <li className="space-y-1.5">
      <div className="flex items-center justify-between gap-2 text-14">
        <b>{symbol || '--'}</b>
        <SideTag side={side} />
      </div>
      <ProgressBar value={(score ?? 0) / 100} tone="success" className="h-1 w-full" />
      <LabelledValue
        label={t('ai_aiTradingPlanTradeScoreLabel')}
        value={score === null ? '--' : `${score}/100`}
      />
      {summary && <p className="text-12 text-secondary">{summary}</p>}
    </li>
  );
}
