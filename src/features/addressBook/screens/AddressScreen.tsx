import type { ScreenProps } from '@/navigation';
import { AddressEditor } from '../editor/AddressEditor';
import { RecentAddressEditor } from '../editor/RecentAddressEditor';

/**
 * Adds or edits an external address. For a recently used address, only the remark can be edited.
 */
export const AddressScreen = ({ coin, address }: ScreenProps<'/dwAddAddressScreen'>) =>
  address?.isRecent ? (
    <RecentAddressEditor address={address} />
  ) : (
    <AddressEditor coin={coin ?? ''} saved={address ?? null} />
  );
