import type { Contract } from '@/data/futures/account';
import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';
import { SideTag } from '../SideTag';
import type { AdvisedPlan, PlanItem } from './PlanItem';
import { planTexts } from './planTexts';
import { scoreDisplayOf } from './scoreDisplay';

interface PlanFiguresProps {
  readonly item: PlanItem;
  readonly plan: AdvisedPlan;
  readonly contract: Contract | undefined;
}

/** Formats the ratio of possible profit to possible loss: "3.0R". */
const rValueText = (value: Decimal) =>
  `${formatDecimal(value, Math.max(1, value.decimalPlaces()))}R`;

export function PlanFigures({ item, plan, contract }: PlanFiguresProps) {
  const t = useText();
  const { symbol, score } = item;
  const texts = planTexts(plan, contract);
  return (
    <div className="rounded-lg bg-fill p-3">
      <div className="flex items-center justify-between gap-2 border-b pb-2">
        <strong className="min-w-0 truncate text-14">{symbol || '--'}</strong>
        <SideTag side={plan.side} />
      </div>
      <div className="py-1">
        <LabelledValue label={t('ai_aiTradingPlanEntryPriceLabel')} value={texts.price} />
        <LabelledValue label={t('ai_aiTradingPlanLeverageLabel')} value={texts.leverage} />
        <LabelledValue
          label={t('ai_aiTradingPlanStopLossPriceLabel')}
          value={texts.stopLoss}
          valueClassName="text-danger"
        />
        <LabelledValue
          label={t('ai_aiTradingPlanTakeProfitPriceLabel')}
          value={texts.takeProfit}
          valueClassName="text-success"
        />
        <LabelledValue label={t('ai_aiSuggestedPositionLabel')} value={texts.position} />
        <LabelledValue
          label={t('ai_aiTradingPlanMaxLossAmountLabel')}
          value={texts.loss}
          valueClassName="text-danger"
        />
        <LabelledValue
          label={t('ai_aiRValueLabel')}
          value={plan.rValue && rValueText(plan.rValue)}
        />
      </div>
      <ProgressBar
        value={(score ?? 0) / 100}
        tone={scoreDisplayOf(score).tone}
        className="h-1 w-full"
      />
      <LabelledValue
        label={t('ai_aiTradingPlanTradeScoreLabel')}
        value={score === null ? '--' : `${scoreDisplayOf(score).displayedScore}/100`}
      />
    </div>
  );
}
