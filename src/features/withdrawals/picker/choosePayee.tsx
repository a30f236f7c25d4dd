import type { QueryClient } from '@tanstack/react-query';
import { type KnownPayee, reloadAddressBook } from '@/data/addressBook';
import { push } from '@/navigation';
import { canProveOrTell, FOR_SAFETY } from '@/views/withdrawals';
import { RecentPayeeList, SavedPayeeList } from './PayeeLists';
import { openPicker } from './PickerSheet';

type Choice = KnownPayee | 'add' | 'manage';

/** Lets the user choose somebody they know, or leads to where they are kept. */
export async function choosePayee(client: QueryClient): Promise<KnownPayee | undefined> {
  const choice = await openPicker<Choice>((close) => ({
    recentTitle: 'assets_dwRecentContacts',
    manageTitle: 'assets_dwAddressListTitle',
    page: (list) =>
      list === 'saved' ? <SavedPayeeList onChoose={close} /> : <RecentPayeeList onChoose={close} />,
    onAdd: () => close('add'),
    onManage: () => close('manage'),
  }));
  if (typeof choice === 'object') return choice;
  if (choice === 'manage') await push('/dwAddressListScreen', { initialIndex: 1 });
  if (choice === 'add' && (await canProveOrTell(FOR_SAFETY))) {
    if (await push('/dwAddInnerAddressScreen')) reloadAddressBook(client);
  }
  return undefined;
}
