import { coinLabel } from '@/data/assets/display';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { DefaultAddress } from './defaultAddress';
import { findDefaultAddress } from './defaultAddress.lookUp';

export const DEFAULT_ADDRESS = 'defaultAddress';

/** Null takes the default back. `keepDefaultAddress` follows once it is done. */
export const choosingDefaultAddress = (
  coin: string,
  chosen: Omit<DefaultAddress, 'coinName'> | null,
): Action<unknown> => ({
  key: DEFAULT_ADDRESS,
  path: '/spot/api/inner-transfer-qrcode/set-transfer-setting',
  // The exchange shows the name to whoever pays.
  body: { symbol: chosen?.symbol ?? '', coinName: coinLabel(coin) },
  read: anything,
  find: findDefaultAddress({
    coin,
    network: chosen?.symbol ?? null,
    ...(chosen?.chainName && { shown: chosen.chainName }),
  }),
});
