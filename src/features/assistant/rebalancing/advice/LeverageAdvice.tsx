import { RichText, useText } from '@/texts';
import { AdviceFrame, type AdviceProps } from './AdviceFrame';

export function LeverageAdvice({ position: { symbol }, step }: AdviceProps) {
  const t = useText();
  const leverage = step.currentLeverage ?? '--';
  const present = `${leverage}X`;
  return (
    <AdviceFrame
      title={t('ai_aiRebalanceSectionLeverage')}
      rows={[
        { label: t('ai_aiRebalanceCurrentLeverageLabel'), value: present },
        {
          label: t('ai_aiRebalanceTargetLeverageLabel'),
          value: `${step.targetLeverage ?? '--'}X`,
          colour: 'text-success',
        },
      ]}
    >
      <p>
        <b className="text-danger">{symbol}</b>{' '}
        <RichText
          of="ai_aiRebalanceSectionLeveragesTips"
          values={{ leverage: <b>{leverage}</b> }}
        />
      </p>
    </AdviceFrame>
  );
}
