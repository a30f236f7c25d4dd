import { type Account, maskedEmail } from '../../accounts';
import { badParameter, optionalText } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { findCoin } from '../networks/findOpenNetworks';
import { defineAccountState } from '../state';

const receivingSettingsOf = defineAccountState('receiving', () => ({
  /** Coin that the payment QR code asks for; empty if not set. */
  coin: '',
  /** Network of the default deposit address, by its `name`. Empty if not set. */
  symbol: '',
  /** Displayed name of the coin of the default deposit address. Empty if not set. */
  coinName: '',
}));

/**
 * Returns the content of the payment QR code. The app's scanner sends `key` to `get-transfer-param`
 * to find out who is paid.
 */
const qrCodeContentOf = (account: Account, coin: string) =>
  `https://www.tembix.test/pay?type=1&key=${[account.uid, coin].filter(Boolean).join('-')}`;

export function receivingQrCode({ exchange, account }: SignedInCall) {
  const { uid, nickName, email } = account;
  return {
    uid: Number(uid),
    nickName,
    email,
    hideEmail: maskedEmail(email),
    avatarUrl: '',
    qrCodeContent: qrCodeContentOf(account, receivingSettingsOf(exchange, account).coin),
    qrCode: '',
  };
}

export function setReceivingCoin({ exchange, account, body }: SignedInCall) {
  const coin = optionalText(body, 'coinSymbol') ?? '';
  if (coin && !findCoin(exchange, coin)) throw badParameter('coinSymbol');
  receivingSettingsOf(exchange, account).coin = coin;
  return { qrCodeContent: qrCodeContentOf(account, coin), qrCode: '' };
}

export function defaultAddress({ exchange, account }: SignedInCall) {
  const { symbol, coinName } = receivingSettingsOf(exchange, account);
  return { symbol, coinName, status: '0' };
}

export function setDefaultAddress({ exchange, account, body }: SignedInCall) {
  const symbol = optionalText(body, 'symbol') ?? '';
  Object.assign(receivingSettingsOf(exchange, account), {
    symbol,
    coinName: symbol && (optionalText(body, 'coinName') ?? ''),
  });
  return null;
}
