/*
 * Shows the records of the earn account. FundPages passes a filter to the child function, and
 * FundList loads and renders the records for it. If the caller names no coin, an empty one is
 * passed on.
 */
import {
  EARN_RECORD_KINDS,
  type EarnRecordFilter,
  earnRecordLabel,
  earnRecordList,
} from '@/data/earn';
import { useLivePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { EarnRecordRow } from '@/views/earn';
import { TransactionSkeleton } from '@/views/records';
import { FundPages, type FundsProps } from './FundPages';

export const EarnFunds = ({ first = '' }: FundsProps) => (
  <FundPages account="earn" kinds={EARN_RECORD_KINDS} labelOf={earnRecordLabel} coin={first}>
    {(filter) => <FundList filter={filter} />}
  </FundPages>
);

/**
 * A component of its own, because it calls a hook, which a render callback must not do.
 */
const FundList = ({ filter }: { readonly filter: EarnRecordFilter }) => (
  <PagedRefreshList
    {...useLivePagedList(earnRecordList(filter))}
    rowHeight={92}
    loading={<TransactionSkeleton />}
    renderItem={(record) => <EarnRecordRow record={record} />}
  />
);
