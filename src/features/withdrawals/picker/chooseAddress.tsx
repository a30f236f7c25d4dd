import type { KnownAddress } from '@/data/addressBook';
import { push } from '@/navigation';
import { canProveOrTell, FOR_SAFETY } from '@/views/withdrawals';
import { AddressList } from './AddressList';
import { openPicker } from './PickerSheet';

type Choice = KnownAddress | 'add' | 'manage';

/** Lets the user choose one of the addresses of a coin, or leads to where they are kept. */
export async function chooseAddress(coin: string): Promise<KnownAddress | undefined> {
  const choice = await openPicker<Choice>((close) => ({
    recentTitle: 'assets_dwRecent',
    manageTitle: 'assets_dwAddressManagement',
    page: (list) => <AddressList coin={coin} list={list} onChoose={close} />,
    onAdd: () => close('add'),
    onManage: () => close('manage'),
  }));
  if (typeof choice === 'object') return choice;
  if (choice && (await canProveOrTell(FOR_SAFETY))) {
    if (choice === 'add') await push('/dwAddAddressScreen', { coin });
    else await push('/dwAddressListScreen');
  }
  return undefined;
}
