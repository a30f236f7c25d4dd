import type { EarnRecord } from '@/data/earn';
import { push } from '@/navigation';
import { TransactionRow } from '@/views/records';
import { earnDetails, earnTransaction } from './earnTransaction';

/** What has moved a position; a tap shows all of it. */
export const EarnRecordRow = ({ record }: { readonly record: EarnRecord }) => (
  <TransactionRow
    {...earnTransaction(record)}
    onClick={() => push('/assetsTransactionDetail', { details: earnDetails(record) })}
  />
);
