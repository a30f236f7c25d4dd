import { coinShownAs, loadedSymbols } from '@/data/markets';
import { optional, optionalRecord, orElse, record, text, textForm, textOrEmpty } from '@/lib/read';
import { post, reasonOf, responseIsSuccess } from '@/net/http';
import { storedChoice, useChoice } from '@/platform/storage';

/** The coin and network on which the user is usually paid. */
const readDefault = record({
  /** The `name` of the network; empty while there is no default. */
  symbol: orElse(text, ''),
  coinName: orElse(text, ''),
  chainName: orElse(text, ''),
});

export type DefaultAddress = ReturnType<typeof readDefault>;

const NONE: DefaultAddress = { symbol: '', coinName: '', chainName: '' };

const defaultAddress = storedChoice('DefaultAddressSymbolForDeposit', readDefault, NONE, {
  of: 'user',
});

export const useDefaultAddress = () => useChoice(defaultAddress);

/** On this device; null for none. */
export const keepDefaultAddress = (chosen: DefaultAddress | null) =>
  defaultAddress.set(chosen ?? NONE);

const readSetting = optionalRecord({
  symbol: optional(textForm, ''),
  status: textOrEmpty,
  coinName: textOrEmpty,
});

const SWITCHED_OFF = '1';

/** What the exchange knows of it; null when the user has none, and the failure's message. */
export async function fetchDefaultAddress() {
  const path = '/spot/api/inner-transfer-qrcode/get-transfer-setting';
  const [answer] = await Promise.all([
    post(path, { body: {}, read: readSetting }),
    loadedSymbols('spot'),
  ]);
  if (!responseIsSuccess(answer) || !answer.data) return { failure: reasonOf(answer) };
  const { symbol, status, coinName } = answer.data;
  return status === SWITCHED_OFF || symbol === ''
    ? { chosen: null }
    : { chosen: { coin: coinShownAs(coinName || 'USDT'), network: symbol } };
}
