import { useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { riskTexts } from '../riskTexts';
import { AdviceFrame, type AdviceProps, amountText, Highlighted, percentText } from './AdviceFrame';

export function ReduceAdvice({ position, step }: AdviceProps) {
  const t = useText();
  const { symbol, value, weight, riskAfter } = position;
  const quote = useSymbol('future', symbol)?.quote ?? '';
  const risk = riskTexts(riskAfter);
  const part = percentText(step.part?.times(100) ?? null);
  const share = percentText(weight?.times(100) ?? null);
  const released = value && step.part ? value.times(step.part) : null;
  const sentence = t('ai_aiRebalanceSectionReducePositionPctTips', {
    percent: part,
    amount: amountText(released),
  });
  return (
    <AdviceFrame
      title={t('ai_aiRebalanceSectionReduce')}
      rows={[
        { label: t('ai_aiAddPageCurrentPosition'), value: `${amountText(value)} ${quote}` },
        { label: t('ai_aiReduceRatioLabel'), value: part },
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
        <b className="text-danger">{symbol}</b>{' '}
        <Highlighted
          text={t('ai_aiRebalanceSectionPositionPct', { percent: share })}
          value={share}
          className="text-warning"
        />
      </p>
      <p>
        <Highlighted text={sentence} value={part} />
      </p>
    </AdviceFrame>
  );
}
