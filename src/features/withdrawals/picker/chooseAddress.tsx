import type { QueryClient } from '@tanstack/react-query';
import { type KnownAddress, reloadAddressBook } from '@/data/addressBook';
import { push } from '@/navigation';
import { ensureHasVerificationMethod, SECURITY_TIP_TEXTS } from '@/views/withdrawals';
import { AddressList } from './AddressList';
import { openPicker } from './PickerSheet';

type Choice = KnownAddress | 'add' | 'manage';

/**
 * Lets the user select an address for a coin, or opens the pages to add and manage addresses.
 * Returns undefined if none was selected.
 */
export async function chooseAddress(
  coin: string,
  client: QueryClient,
): Promise<KnownAddress | undefined> {
  const choice = await openPicker<Choice>((close) => ({
    recentTitle: 'assets_dwRecent',
    manageTitle: 'assets_dwAddressManagement',
    renderList: (list) => <AddressList coin={coin} list={list} onChoose={close} />,
    onAdd: () => close('add'),
    onManage: () => close('manage'),
  }));
  if (typeof choice === 'object') return choice;
  if (choice && (await ensureHasVerificationMethod(SECURITY_TIP_TEXTS))) {
    if (choice === 'manage') await push('/dwAddressListScreen');
    else if (await push('/dwAddAddressScreen', { coin })) reloadAddressBook(client);
  }
  return undefined;
}
