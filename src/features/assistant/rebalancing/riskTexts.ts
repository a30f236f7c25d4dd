import { type RiskLevel, riskLevel } from '@/lib/assistant';
import { l10nTranslate } from '@/texts';

const LOOKS: Readonly<Record<RiskLevel, { readonly text: string; readonly colour: string }>> = {
  safe: { text: 'ai_aiRebalanceRiskLevelSafe', colour: 'text-success' },
  controllable: { text: 'ai_aiRebalanceRiskLevelControllable', colour: 'text-warning' },
  elevated: { text: 'ai_aiRebalanceRiskLevelElevated', colour: 'text-warning' },
  high: { text: 'ai_aiRebalanceRiskLevelHigh', colour: 'text-danger' },
};

/** "45% | Controllable", and its colour. */
export function riskTexts(percent: number | null, written = String(percent)) {
  if (percent === null) return { text: '--', colour: '' };
  const { text, colour } = LOOKS[riskLevel(percent)];
  const share = written.includes('%') ? written : `${written}%`;
  return { text: `${share} | ${l10nTranslate(text)}`, colour };
}

/** The first number in what the exchange has written, in whole percent. */
function percentIn(text: string | null): number | null {
  const [number] = /-?\d+(?:\.\d+)?/.exec(text?.replaceAll(',', '') ?? '') ?? [];
  return number === undefined ? null : Math.round(Number(number));
}

/** The same of a risk that the exchange tells as a number, or else in words, which can name their level. */
export function writtenRiskTexts(number: string | null, words: string | null) {
  const percent = percentIn(number);
  if (percent !== null) return riskTexts(percent);
  if (!words || words.includes('|') || percentIn(words) === null) {
    return { text: words, colour: '' };
  }
  return riskTexts(percentIn(words), words);
}
