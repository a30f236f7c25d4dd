import { coinLabel } from '@/data/assets/display';
import { openPaymentsPage } from '@/data/records/payments';
import { defineLookUp, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import { l10nTranslate } from '@/texts';
import { fetchWithdrawal, type WithdrawalId } from './withdrawalDetail';

export interface WithdrawnSum {
  readonly amount: string | null;
  readonly coin: string;
}

interface CancelledWithdrawal extends WithdrawalId {
  readonly shown?: WithdrawnSum;
}

export const cancelledWithdrawalLookUp = defineLookUp('cancelledWithdrawal', {
  title: ({ shown }: CancelledWithdrawal) =>
    titleWith(
      l10nTranslate('sending_takingBack'),
      shown?.amount && formatCoinAmount(toDecimalOrZero(shown.amount).abs(), coinLabel(shown.coin)),
    ),
  find: async ({ kind, id }) =>
    (await fetchWithdrawal({ kind, id })).status === WITHDRAWAL_STATUS.cancelled,
  openRecords: ({ kind }) => openPaymentsPage('withdraw', kind),
});
