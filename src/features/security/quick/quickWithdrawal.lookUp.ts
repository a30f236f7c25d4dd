import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchSettings } from './fetchSettings';

interface Wanted {
  readonly isOn: boolean;
  /** In USDT, for a single withdrawal. */
  readonly limit: string | null;
}

export const findQuickWithdrawal = lookUp('quickWithdrawal', {
  title: () => l10nTranslate('mine_secureQuickWithdrawal'),
  async find({ isOn, limit }: Wanted) {
    const now = await fetchSettings();
    return now.isOn === isOn && now.perWithdrawal === limit;
  },
  openRecords: () => push('/securityHome'),
});
