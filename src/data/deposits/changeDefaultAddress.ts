import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { DefaultAddress } from './defaultAddress';
import { findDefaultAddress } from './defaultAddress.lookUp';

export const DEFAULT_ADDRESS = 'defaultAddress';

/** Null takes the default back. `keepDefaultAddress` follows once it is done. */
export const choosingDefaultAddress = (
  coinName: string,
  chosen: Omit<DefaultAddress, 'coinName'> | null,
): Action<unknown> => ({
  key: DEFAULT_ADDRESS,
  path: '/spot/api/inner-transfer-qrcode/set-transfer-setting',
  body: { symbol: chosen?.symbol ?? '', coinName },
  read: anything,
  find: findDefaultAddress({ coin: coinName, network: chosen?.symbol ?? null }),
});
