/*
 * Explains a step that changes a position's leverage by showing the current and the target
 * leverage, both taken from the step rather than from the position's own `leverage` field.
 */
import { RichText, useText } from '@/texts';
import { AdviceFrame, type AdviceProps } from './AdviceFrame';

export function LeverageAdvice({ position: { symbol }, step }: AdviceProps) {
  const t = useText();
  // Used in both the row and the sentence, so that they agree. An unknown leverage reads "--X".
  const currentLeverage = `${step.currentLeverage ?? '--'}X`;
  return (
    <AdviceFrame
      title={t('ai_aiRebalanceSectionLeverage')}
      rows={[
        { label: t('ai_aiRebalanceCurrentLeverageLabel'), value: currentLeverage },
        {
          label: t('ai_aiRebalanceTargetLeverageLabel'),
          value: `${step.targetLeverage ?? '--'}X`,
          colour: 'text-success',
        },
      ]}
    >
      <p>
        <RichText
          of="ai_aiRebalanceSectionLeveragesTips"
          values={{
            symbol: <b className="text-danger">{symbol}</b>,
            leverage: <b>{currentLeverage}</b>,
          }}
        />
      </p>
    </AdviceFrame>
  );
}
