import type { EarnRecord } from '@/data/earn';
import { push } from '@/navigation';
import { TransactionRow } from '@/views/records';
import { toEarnDetails, toEarnTransaction } from './toEarnTransaction';

/** Record of a change to an earn position. A tap shows the details. */
export const EarnRecordRow = ({ record }: { readonly record: EarnRecord }) => (
  <TransactionRow
    {...toEarnTransaction(record)}
    onClick={() => push('/assetsTransactionDetail', { details: toEarnDetails(record) })}
  />
);
