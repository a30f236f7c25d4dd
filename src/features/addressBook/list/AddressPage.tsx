import type { KnownAddress } from '@/data/addressBook';
import { useText } from '@/texts';
import { Checkbox } from '@/ui-kit/CheckRow/Checkbox';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { AddressRow } from '@/views/addressBook';
import type { RowSelection } from './useRowSelection';

interface AddressPageProps {
  addresses: {
    readonly data: readonly KnownAddress[] | undefined;
    readonly error: Error | null;
    readonly refetch: () => Promise<{ readonly isSuccess: boolean }>;
  };
  selection: RowSelection;
  onEdit: (address: KnownAddress) => void;
  onDelete: (address: KnownAddress) => void;
}

/** Saved withdrawal addresses of all coins. While the list is being edited, a tap selects a row. */
export function AddressPage({ addresses, selection, onEdit, onDelete }: AddressPageProps) {
  const t = useText();
  const { isEditing, isSelected, toggle } = selection;
  return (
    <PullToRefresh onRefresh={async () => (await addresses.refetch()).isSuccess}>
      <div className="px-4">
        <LoadState
          of={addresses}
          loading={<RowListSkeleton />}
          empty={<EmptyState text={t('assets_noReceivingAddresses')} className="py-16" />}
        >
          {(all) =>
            all.map((address, index) => {
              // An address without an ID can't be selected.
              const { id } = address;
              const menu = { onEdit: () => onEdit(address), onDelete: () => onDelete(address) };
              const checkbox = (
                <span className="pointer-events-none">
                  <Checkbox checked={isSelected(id)} onChange={() => {}} />
                </span>
              );
              return (
                <AddressRow
                  key={id || index}
                  address={address}
                  showsCoin
                  {...(isEditing ? id && { leading: checkbox, onClick: () => toggle(id) } : menu)}
                />
              );
            })
          }
        </LoadState>
      </div>
    </PullToRefresh>
  );
}
