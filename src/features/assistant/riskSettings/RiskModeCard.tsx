/*
 * Draws one risk preset as a card, with its name, the span of risk it permits and its leverage
 * limit. It keeps no state: the props decide which card is marked. The bounds pass through slider
 * steps and back before they become text, so they match the values that the slider range yields.
 */
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { Tag } from '@/ui-kit/Tag/Tag';
import type { RiskMode } from './riskQueries';
import { riskAtSliderStep, riskText, sliderRangeOf } from './riskRange';

/**
 * Text keys by `riskMode`. Numbers other than 1 to 3 get the recommended name on the card.
 */
const NAMES: Readonly<Record<number, string>> = {
  1: 'ai_aiRiskModeRecommended',
  2: 'ai_aiRiskModeConservative',
  3: 'ai_aiRiskModeAggressive',
};

interface RiskModeCardProps {
  readonly mode: RiskMode;
  /** Limit that is saved with the mode: its own, or else the present one. 0 means no limit. */
  readonly leverageLimit: number;
  /**
   * Adds the tag, whereas `isSelected` only changes the border, so a card can show both.
   */
  readonly isInUse: boolean;
  readonly isSelected: boolean;
}

export function RiskModeCard({ mode, leverageLimit, isInUse, isSelected }: RiskModeCardProps) {
  const t = useText();
  const name = t(NAMES[mode.riskMode] ?? 'ai_aiRiskModeRecommended');
  const { low, high } = sliderRangeOf(mode);
  // Bounds of 0.005 and 0.03 become steps 50 and 300, and then "0.5%-3%".
  const range = `${riskText(riskAtSliderStep(low))}-${riskText(riskAtSliderStep(high))}`;
  const defaultText = t('ai_aiDefaultValueLabel', { value: riskText(mode.singleRisk) });
  return (
    <div
      className={`h-full rounded-xl border bg-fill px-4 py-3 ${isSelected ? 'border-strong' : 'border-transparent'}`}
    >
      <div className="flex items-center justify-between gap-2">
        <h3 className="font-bold text-14">
          {mode.default ? t('ai_riskModeDefault', { mode: name }) : name}
        </h3>
        {isInUse && <Tag tone="accent">{t('ai_riskModeInUse')}</Tag>}
      </div>
      <LabelledValue
        size="small"
        label={t('ai_aiSettingsSingleRiskLabel')}
        value={`${range} ${defaultText}`}
      />
      <LabelledValue
        size="small"
        label={t('ai_aiSettingsLeverageLimitLabel')}
        value={leverageLimit ? `${leverageLimit}X` : t('ai_aiUnlimitedLabel')}
      />
    </div>
  );
}
