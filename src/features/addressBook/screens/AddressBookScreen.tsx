import { useQuery, useQueryClient } from '@tanstack/react-query';
import { SquarePen } from 'lucide-react';
import { useState } from 'react';
import { type KnownAddress, reloadAddressBook, savedAddressesQuery } from '@/data/addressBook';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { deleteAddresses, QuickWithdrawalRow } from '@/views/addressBook';
import { ensureHasVerificationMethod, SECURITY_TIP_TEXTS } from '@/views/withdrawals';
import { AddressPage } from '../list/AddressPage';
import { PayeePage } from '../list/PayeePage';
import { useRowSelection } from '../list/useRowSelection';

type Book = 'chain' | 'internal';

/** Both address books: external addresses, and other users. */
export function AddressBookScreen({ initialIndex = 0 }: { initialIndex?: number }) {
  const t = useText();
  const client = useQueryClient();
  const [book, setBook] = useState<Book>(initialIndex === 1 ? 'internal' : 'chain');
  const addresses = useQuery(savedAddressesQuery());
  const saved = addresses.data ?? [];
  const selection = useRowSelection(saved.flatMap(({ id }) => id || []));
  const isEditing = selection.isEditing && book === 'chain';

  async function add() {
    if (!(await ensureHasVerificationMethod(SECURITY_TIP_TEXTS))) return;
    const isAdded = await push(
      book === 'chain' ? '/dwAddAddressScreen' : '/dwAddInnerAddressScreen',
    );
    if (isAdded) reloadAddressBook(client);
  }
  const reloadAfter = async (change: Promise<unknown>) => {
    const isChanged = await change;
    if (isChanged) reloadAddressBook(client);
    return Boolean(isChanged);
  };
  const remove = (removed: readonly KnownAddress[]) => reloadAfter(deleteAddresses(removed));
  const removeSelected = async () => {
    const { areAllSelected: hasAll, selectedIds } = selection;
    if (!(await remove(saved.filter(({ id }) => selection.isSelected(id))))) return;
    if (hasAll) selection.setEditing(false);
    else selection.deselect(selectedIds);
  };

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_dwAddressListTitle')}
          trailing={
            book === 'chain' &&
            saved.length > 0 &&
            (isEditing ? (
              <Button
                kind="tonal"
                size="extraSmall"
                fit="loose"
                className="me-2"
                label={t('assets_done')}
                onClick={() => selection.setEditing(false)}
              />
            ) : (
              <IconButton
                icon={SquarePen}
                label={t('assets_edit')}
                onClick={() => selection.setEditing(true)}
              />
            ))
          }
        />
      }
      padding="none"
      scroll={false}
      footer={
        isEditing ? (
          <div className="flex items-center justify-between gap-4">
            <CheckRow checked={selection.areAllSelected} onChange={selection.setAllSelected}>
              {t('assets_allSelect')}
            </CheckRow>
            <Button
              kind="fall"
              fit="loose"
              label={t('assets_delete')}
              onClick={selection.selectedIds.length > 0 ? removeSelected : undefined}
            />
          </div>
        ) : (
          <Button label={t('assets_dwAddAddress')} onClick={add} />
        )
      }
    >
      <Tabs
        tabs={[
          { value: 'chain', label: t('assets_dwChainWithdraw') },
          { value: 'internal', label: t('assets_dwInternalTransfer') },
        ]}
        value={book}
        onChange={setBook}
      >
        <TabBar fill size="small" />
        <QuickWithdrawalRow className="border-b px-4" />
        <TabPages<Book>>
          {(tabBook) =>
            tabBook === 'chain' ? (
              <AddressPage
                addresses={addresses}
                selection={selection}
                onEdit={(address) => reloadAfter(push('/dwAddAddressScreen', { address }))}
                onDelete={(address) => remove([address])}
              />
            ) : (
              <PayeePage />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
