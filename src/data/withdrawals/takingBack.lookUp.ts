import { openPayments } from '@/data/records/payments';
import { lookUp } from '@/data/sending';
import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import { l10nTranslate } from '@/texts';
import { fetchWithdrawal, type WithdrawalName } from './withdrawalDetail';

export const findTakenBack = lookUp('cancelledWithdrawal', {
  title: () => l10nTranslate('sending_takingBack'),
  find: async ({ kind, id }: WithdrawalName) =>
    (await fetchWithdrawal({ kind, id })).status === WITHDRAWAL_STATUS.cancelled,
  openRecords: ({ kind }) => openPayments('withdraw', kind),
});
