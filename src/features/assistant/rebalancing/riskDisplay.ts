import { type RiskLevel, riskLevel } from '@/lib/assistant';
import { l10nTranslate } from '@/texts';

const TEXTS_BY_LEVEL: Readonly<
  Record<RiskLevel, { readonly textKey: string; readonly colour: string }>
> = {
  safe: { textKey: 'ai_aiRebalanceRiskLevelSafe', colour: 'text-success' },
  controllable: { textKey: 'ai_aiRebalanceRiskLevelControllable', colour: 'text-warning' },
  elevated: { textKey: 'ai_aiRebalanceRiskLevelElevated', colour: 'text-warning' },
  high: { textKey: 'ai_aiRebalanceRiskLevelHigh', colour: 'text-danger' },
};

/** Formats a risk as "45% | Controllable", and returns its colour. */
export function riskDisplayOf(percent: number | null, percentText = String(percent)) {
  if (percent === null) return { text: '--', colour: '' };
  const { textKey, colour } = TEXTS_BY_LEVEL[riskLevel(percent)];
  const share = percentText.includes('%') ? percentText : `${percentText}%`;
  return { text: `${share} | ${l10nTranslate(textKey)}`, colour };
}

/** Returns the first number in a text from the exchange, rounded to whole percent. */
function percentIn(text: string | null): number | null {
  const [number] = /-?\d+(?:\.\d+)?/.exec(text?.replaceAll(',', '') ?? '') ?? [];
  return number === undefined ? null : Math.round(Number(number));
}

/**
 * Like `riskDisplayOf`, for a risk that the exchange sends as a number or as a text. The text may
 * already contain the level.
 */
export function receivedRiskDisplayOf(numberText: string | null, levelText: string | null) {
  const percent = percentIn(numberText);
  if (percent !== null) return riskDisplayOf(percent);
  if (!levelText || levelText.includes('|') || percentIn(levelText) === null) {
    return { text: levelText, colour: '' };
  }
  return riskDisplayOf(percentIn(levelText), levelText);
}
