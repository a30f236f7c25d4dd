import { lookUp, SHORT_PATIENCE_MS } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { fetchRiskPreference } from './riskQueries';

interface Wanted {
  readonly riskMode: number;
  readonly singleRisk: number;
}

export const findRiskPreference = lookUp('riskPreference', {
  title: () => l10nTranslate('ai_aiSettings'),
  patience: SHORT_PATIENCE_MS,
  async find({ riskMode, singleRisk }: Wanted) {
    const now = await fetchRiskPreference();
    return now.riskMode === riskMode && now.singleRisk?.eq(singleRisk) === true;
  },
});
