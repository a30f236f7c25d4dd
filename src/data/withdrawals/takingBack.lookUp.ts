import { coinLabel } from '@/data/assets/display';
import { openPayments } from '@/data/records/payments';
import { lookUp, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import { l10nTranslate } from '@/texts';
import { fetchWithdrawal, type WithdrawalName } from './withdrawalDetail';

/** How much of what. */
export interface WithdrawnSum {
  readonly amount: string | null;
  readonly coin: string;
}

interface TakenBack extends WithdrawalName {
  readonly shown?: WithdrawnSum;
}

export const findTakenBack = lookUp('cancelledWithdrawal', {
  title: ({ shown }: TakenBack) =>
    titleWith(
      l10nTranslate('sending_takingBack'),
      shown?.amount && formatSum(toDecimalOrZero(shown.amount).abs(), coinLabel(shown.coin)),
    ),
  find: async ({ kind, id }) =>
    (await fetchWithdrawal({ kind, id })).status === WITHDRAWAL_STATUS.cancelled,
  openRecords: ({ kind }) => openPayments('withdraw', kind),
});
