import type { QueryClient } from '@tanstack/react-query';
import { type KnownPayee, reloadAddressBook } from '@/data/addressBook';
import { push } from '@/navigation';
import { ensureHasVerificationMethod, SECURITY_TIP_TEXTS } from '@/views/withdrawals';
import { RecentPayeeList, SavedPayeeList } from './PayeeLists';
import { openPicker } from './PickerSheet';

type Choice = KnownPayee | 'add' | 'manage';

/**
 * Lets the user select a saved or recent payee, or opens the pages to add and manage payees.
 * Returns undefined if none was selected.
 */
export async function choosePayee(client: QueryClient): Promise<KnownPayee | undefined> {
  const choice = await openPicker<Choice>((close) => ({
    recentTitle: 'assets_dwRecentContacts',
    manageTitle: 'assets_dwAddressListTitle',
    renderList: (list) =>
      list === 'saved' ? <SavedPayeeList onChoose={close} /> : <RecentPayeeList onChoose={close} />,
    onAdd: () => close('add'),
    onManage: () => close('manage'),
  }));
  if (typeof choice === 'object') return choice;
  if (choice === 'manage') await push('/dwAddressListScreen', { initialIndex: 1 });
  if (choice === 'add' && (await ensureHasVerificationMethod(SECURITY_TIP_TEXTS))) {
    if (await push('/dwAddInnerAddressScreen')) reloadAddressBook(client);
  }
  return undefined;
}
