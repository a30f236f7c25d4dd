import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { DefaultAddress } from './defaultAddress';
import { findDefaultAddress } from './defaultAddress.lookUp';

/** Null takes the default back. `keepDefaultAddress` follows once it is done. */
export const choosingDefaultAddress = (
  coinName: string,
  chosen: Omit<DefaultAddress, 'coinName'> | null,
): Action<unknown> => ({
  key: 'defaultAddress',
  path: '/spot/api/inner-transfer-qrcode/set-transfer-setting',
  body: { symbol: chosen?.symbol ?? '', coinName },
  read: anything,
  find: findDefaultAddress({ coin: coinName, network: chosen?.symbol ?? null }),
});
