/*
 * Shows the saved or the recent payees of the picker, both with the same rows. The saved list is
 * loaded in pages, the recent one by a single query, and `usePayeeRow` gives both the same
 * handling of taps, edits and deletions. A selected payee goes to `onChoose`, while a change to
 * the address book triggers a reload.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import {
  type KnownPayee,
  keyOfPayee,
  recentPayeesQuery,
  reloadAddressBook,
  savedPayeePages,
} from '@/data/addressBook';
import { usePagedList } from '@/data/paging';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { deletePayee, PayeeRow, TrustHint, warnOfChangedPayee } from '@/views/addressBook';

interface PayeeListProps {
  onChoose: (payee: KnownPayee) => void;
}

/**
 * Returns a function that renders a payee in either list. A payee whose account has changed can't
 * be selected; a tap on them shows a warning.
 */
function usePayeeRow(onChoose: PayeeListProps['onChoose']) {
  const client = useQueryClient();
  const reload = () => reloadAddressBook(client);
  // `onChoose` is never called for a changed payee, not even after the warning. The warning's
  // result only decides whether the address book is reloaded.
  const choose = async (payee: KnownPayee) => {
    if (!payee.hasChanged) onChoose(payee);
    else if (await warnOfChangedPayee(payee)) reload();
  };
  // Recent and saved payees are edited on different pages, which take the payee under different
  // names. Both return a truthy result if the lists have to be reloaded.
  const edit = async (payee: KnownPayee) => {
    const isSaved = payee.isRecent
      ? await push('/dwEditRecentWithdrawScreen', { withdrawal: payee })
      : await push('/dwAddInnerAddressScreen', { address: payee });
    if (isSaved) reload();
  };
  const remove = async (payee: KnownPayee) => {
    if (await deletePayee(payee)) reload();
  };
  // The key comes from the payee and not from the position, so a row keeps its identity when
  // others are removed.
  return (payee: KnownPayee) => (
    <PayeeRow
      key={keyOfPayee(payee)}
      payee={payee}
      onClick={() => void choose(payee)}
      onEdit={() => void edit(payee)}
      onDelete={() => void remove(payee)}
    />
  );
}

export function SavedPayeeList({ onChoose }: PayeeListProps) {
  const t = useText();
  const saved = usePagedList(savedPayeePages);
  return (
    <>
      <TrustHint entries={saved.items} />
      <PagedItems
        {...saved}
        rowHeight={69}
        loading={<RowListSkeleton />}
        empty={<EmptyState text={t('assets_noReceivingAddresses')} className="py-16" />}
        renderItem={usePayeeRow(onChoose)}
      />
    </>
  );
}

export function RecentPayeeList({ onChoose }: PayeeListProps) {
  const t = useText();
  // Called here and not inside the function passed to `LoadState`, because a hook has to run on
  // every render, also while the list is loading.
  const renderPayee = usePayeeRow(onChoose);
  return (
    <LoadState
      of={useQuery(recentPayeesQuery)}
      loading={<RowListSkeleton />}
      empty={<EmptyState text={t('assets_dwNoWithdrawRecent')} className="py-16" />}
    >
      {(payees) => (
        <>
          <TrustHint entries={payees} />
          {payees.map(renderPayee)}
        </>
      )}
    </LoadState>
  );
}
