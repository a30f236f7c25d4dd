import { lookUp, titleWith } from '@/data/sending';
import { fetchQuickWithdrawal, wholeUsdt } from '@/data/withdrawals';
import { isSameAmount } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

interface Wanted {
  readonly isOn: boolean;
  /** In USDT, for a single withdrawal. Without one that of the exchange counts. */
  readonly limit: string | null;
}

export const findQuickWithdrawal = lookUp('quickWithdrawal', {
  title: ({ isOn, limit }: Wanted) =>
    titleWith(
      l10nTranslate('mine_secureQuickWithdrawal'),
      l10nTranslate(isOn ? 'mine_open' : 'mine_close'),
      isOn && limit ? wholeUsdt(limit) : null,
    ),
  async find({ isOn, limit }) {
    const now = await fetchQuickWithdrawal();
    // "500" and "500.00" are one limit.
    return now.isOn === isOn && (!limit || isSameAmount(now.perWithdrawal, limit));
  },
  openRecords: () => push('/securityHome'),
});
