import { coinLabel } from '@/data/assets/display';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { DefaultAddress } from './defaultAddress';
import { defaultAddressLookUp } from './defaultAddress.lookUp';

export const DEFAULT_ADDRESS_KEY = 'defaultAddress';

/**
 * `selected` is null to remove the default. Call `storeDefaultAddress` once the exchange has
 * accepted the change.
 */
export const setDefaultAddressAction = (
  coin: string,
  selected: Omit<DefaultAddress, 'coinName'> | null,
): Action<unknown> => ({
  key: DEFAULT_ADDRESS_KEY,
  path: '/spot/api/inner-transfer-qrcode/set-transfer-setting',
  // The exchange shows this name to payers.
  body: { symbol: selected?.symbol ?? '', coinName: coinLabel(coin) },
  read: anything,
  lookUp: defaultAddressLookUp({
    coin,
    network: selected?.symbol ?? null,
    ...(selected?.chainName && { shown: selected.chainName }),
  }),
});
