/*
 * Explains a step that closes part of a position: how much of the account the position takes up,
 * what fraction is closed and what amount this releases. The position supplies its value, weight
 * and later risk; the step supplies the fraction and the released risk. Figures that are missing
 * show as "--", except the released risk, whose row is left out.
 */
import { useSymbol } from '@/data/markets';
import { RichText, useText } from '@/texts';
import { riskDisplayOf } from '../riskDisplay';
import { AdviceFrame, type AdviceProps, amountText, percentText } from './AdviceFrame';

export function ReduceAdvice({ position, step }: AdviceProps) {
  const t = useText();
  const { symbol, value, weight, riskAfter } = position;
  const quote = useSymbol('future', symbol)?.quote ?? '';
  const risk = riskDisplayOf(riskAfter);
  // The plan stores fractions, but `percentText` expects percentages: 0.25 becomes 25%.
  const closedPercent = percentText(step.fractionToClose?.times(100) ?? null);
  const shareOfAccount = percentText(weight?.times(100) ?? null);
  // Derived here from the position's value: closing 0.25 of a position worth 2000 releases 500.
  // Null if either figure is missing, so that "--" is displayed instead of an amount.
  const released = value && step.fractionToClose ? value.times(step.fractionToClose) : null;
  return (
    <AdviceFrame
      title={t('ai_aiRebalanceSectionReduce')}
      rows={[
        { label: t('ai_aiAddPageCurrentPosition'), value: `${amountText(value)} ${quote}` },
        { label: t('ai_aiReduceRatioLabel'), value: closedPercent },
        { label: t('ai_aiReleaseFundsLabel'), value: `${amountText(released)} ${quote}` },
        ...(step.releasedRisk === null
          ? []
          : [
              {
                label: t('ai_aiRebalanceRiskLabel'),
                value: t('ai_aiRebalanceRiskDecreaseValue', { percent: step.releasedRisk }),
                colour: 'text-success',
              },
            ]),
        { label: t('ai_aiRebalanceNewRiskLevel'), value: risk.text, colour: risk.colour },
      ]}
    >
      <p>
        <RichText
          of="ai_aiRebalanceSectionPositionPct"
          values={{
            symbol: <b className="text-danger">{symbol}</b>,
            percent: <b className="text-warning">{shareOfAccount}</b>,
          }}
        />
      </p>
      <p>
        <RichText
          of="ai_aiRebalanceSectionReducePositionPctTips"
          values={{ percent: <b>{closedPercent}</b>, amount: amountText(released) }}
        />
      </p>
    </AdviceFrame>
  );
}
