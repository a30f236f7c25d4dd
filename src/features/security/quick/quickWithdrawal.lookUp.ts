import { defineLookUp, titleWith } from '@/data/sending';
import { fetchQuickWithdrawalSettings, formatWholeUsdt } from '@/data/withdrawals';
import { isSameAmount } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

interface ExpectedQuickWithdrawal {
  readonly isOn: boolean;
  /** Maximum of a single withdrawal, in USDT. If null, the exchange uses its own. */
  readonly limit: string | null;
}

export const quickWithdrawalLookUp = defineLookUp('quickWithdrawal', {
  title: ({ isOn, limit }: ExpectedQuickWithdrawal) =>
    titleWith(
      l10nTranslate('mine_secureQuickWithdrawal'),
      l10nTranslate(isOn ? 'mine_open' : 'mine_close'),
      isOn && limit ? formatWholeUsdt(limit) : null,
    ),
  async find({ isOn, limit }) {
    const current = await fetchQuickWithdrawalSettings();
    // "500" and "500.00" are the same limit.
    return current.isOn === isOn && (!limit || isSameAmount(current.perWithdrawal, limit));
  },
  openRecords: () => push('/securityHome'),
});
