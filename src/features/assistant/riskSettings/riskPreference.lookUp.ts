import { lookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { fetchRiskPreference } from './riskQueries';

interface Wanted {
  readonly riskMode: number;
  readonly singleRisk: number;
}

export const findRiskPreference = lookUp('riskPreference', {
  title: () => l10nTranslate('ai_aiSettings'),
  isSetting: true,
  async find({ riskMode, singleRisk }: Wanted) {
    const now = await fetchRiskPreference();
    return now.riskMode === riskMode && now.singleRisk?.eq(singleRisk) === true;
  },
});
