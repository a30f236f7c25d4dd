import { coinNameByDisplayName, loadSymbols } from '@/data/markets';
import {
  optional,
  optionalRecord,
  orElse,
  record,
  scalarText,
  text,
  textOrEmpty,
} from '@/lib/read';
import { failureMessageOf, post, responseIsSuccess } from '@/net/http';
import { storedSetting, useStoredSetting } from '@/platform/storage';

/** Default coin and network for payments to the user. */
const readDefault = record({
  /** The network's `name`; empty if there is no default. */
  symbol: orElse(text, ''),
  coinName: orElse(text, ''),
  chainName: orElse(text, ''),
});

export type DefaultAddress = ReturnType<typeof readDefault>;

const NO_DEFAULT: DefaultAddress = { symbol: '', coinName: '', chainName: '' };

const defaultAddress = storedSetting('DefaultAddressSymbolForDeposit', readDefault, NO_DEFAULT, {
  of: 'user',
});

export const useDefaultAddress = () => useStoredSetting(defaultAddress);

/** Stores the default on this device; null removes it. */
export const storeDefaultAddress = (selected: DefaultAddress | null) =>
  defaultAddress.set(selected ?? NO_DEFAULT);

const readSetting = optionalRecord({
  symbol: optional(scalarText, ''),
  status: textOrEmpty,
  coinName: textOrEmpty,
});

const SWITCHED_OFF = '1';

/**
 * Returns the default that the exchange has stored, or `selected: null` if there is none. If the
 * request fails, returns only the error message.
 */
export async function fetchDefaultAddress() {
  const path = '/spot/api/inner-transfer-qrcode/get-transfer-setting';
  const [response] = await Promise.all([
    post(path, { body: {}, read: readSetting }),
    loadSymbols('spot'),
  ]);
  if (!responseIsSuccess(response) || !response.data)
    return { failure: failureMessageOf(response) };
  const { symbol, status, coinName } = response.data;
  return status === SWITCHED_OFF || symbol === ''
    ? { selected: null }
    : { selected: { coin: coinNameByDisplayName(coinName || 'USDT'), network: symbol } };
}
