import { useQueryClient } from '@tanstack/react-query';
import { reloadAddressBook, savedPayeePages } from '@/data/addressBook';
import { usePagedList } from '@/data/paging';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { deletePayee, PayeeRow } from '@/views/addressBook';

export function PayeePage() {
  const t = useText();
  const client = useQueryClient();
  const reloadAfter = async (change: Promise<unknown>) => {
    if (await change) reloadAddressBook(client);
  };
  return (
    <PagedRefreshList
      {...usePagedList(savedPayeePages)}
      rowHeight={69}
      loading={<RowListSkeleton />}
      empty={<EmptyState text={t('assets_noReceivingAddresses')} className="py-16" />}
      renderItem={(payee) => (
        <div className="px-4">
          <PayeeRow
            payee={payee}
            onEdit={() => reloadAfter(push('/dwAddInnerAddressScreen', { address: payee }))}
            onDelete={() => reloadAfter(deletePayee(payee))}
          />
        </div>
      )}
    />
  );
}
