import { type RiskLevel, riskLevel } from '@/lib/assistant';
import { l10nTranslate } from '@/texts';

const LOOKS: Readonly<Record<RiskLevel, { readonly text: string; readonly colour: string }>> = {
  safe: { text: 'ai_aiRebalanceRiskLevelSafe', colour: 'text-success' },
  controllable: { text: 'ai_aiRebalanceRiskLevelControllable', colour: 'text-warning' },
  elevated: { text: 'ai_aiRebalanceRiskLevelElevated', colour: 'text-warning' },
  high: { text: 'ai_aiRebalanceRiskLevelHigh', colour: 'text-danger' },
};

/** "45% | Controllable", and its colour. */
export function riskTexts(percent: number | null) {
  if (percent === null) return { text: '--', colour: '' };
  const { text, colour } = LOOKS[riskLevel(percent)];
  return { text: `${percent}% | ${l10nTranslate(text)}`, colour };
}
