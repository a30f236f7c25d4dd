import type { PageArguments } from '@/navigation';
import { AddressEditor } from '../editor/AddressEditor';
import { RecentAddressEditor } from '../editor/RecentAddressEditor';

/** Adds an address outside the exchange, or changes one; of a recent one only the remark. */
export const AddressScreen = ({ coin, address }: PageArguments<'/dwAddAddressScreen'>) =>
  address?.isRecent ? (
    <RecentAddressEditor address={address} />
  ) : (
    <AddressEditor coin={coin ?? ''} present={address ?? null} />
  );
