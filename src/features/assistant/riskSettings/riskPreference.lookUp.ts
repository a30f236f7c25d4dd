/*
 * Tells whether a choice of risk settings has been stored, by loading the saved preference again
 * and comparing it with that choice.
 */
import { defineLookUp, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { fetchRiskPreference } from './riskQueries';

interface RiskChoice {
  readonly riskMode: number;
  readonly singleRisk: number;
}

export const riskPreferenceLookUp = defineLookUp('riskPreference', {
  title: ({ singleRisk }: RiskChoice) =>
    titleWith(
      l10nTranslate('ai_aiSettings'),
      `${formatCoinAmount(toDecimalOrZero(singleRisk).times(100))}%`,
    ),
  isSetting: true,
  async find({ riskMode, singleRisk }) {
    const saved = await fetchRiskPreference();
    // Leverage and loss limits aren't compared. A saved risk of null makes `?.eq` undefined, which
    // counts as not found.
    return saved.riskMode === riskMode && saved.singleRisk?.eq(singleRisk) === true;
  },
});
