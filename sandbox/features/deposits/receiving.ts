import { type Account, maskedEmail } from '../../accounts';
import { badParameter, optionalText } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { findCoin } from '../networks/findOpenNetworks';
import { defineAccountState } from '../state';

const receivingOf = defineAccountState('receiving', () => ({
  /** Coin that the payment QR code asks for; empty if not set. */
  coin: '',
  /** Default deposit address: the `name` of its network, and the coin. Empty if not set. */
  symbol: '',
  coinName: '',
}));

/**
 * Returns the content of the payment QR code. The app's scanner sends `key` to `get-transfer-param`
 * to find out who is paid.
 */
const codeOf = (account: Account, coin: string) =>
  `https://www.tembix.test/pay?type=1&key=${[account.uid, coin].filter(Boolean).join('-')}`;

export function paymentQrCode({ exchange, account }: SignedInCall) {
  const { uid, nickName, email } = account;
  return {
    uid: Number(uid),
    nickName,
    email,
    hideEmail: maskedEmail(email),
    avatarUrl: '',
    qrCodeContent: codeOf(account, receivingOf(exchange, account).coin),
    qrCode: '',
  };
}

export function setReceivingCoin({ exchange, account, body }: SignedInCall) {
  const coin = optionalText(body, 'coinSymbol') ?? '';
  if (coin && !findCoin(exchange, coin)) throw badParameter('coinSymbol');
  receivingOf(exchange, account).coin = coin;
  return { qrCodeContent: codeOf(account, coin), qrCode: '' };
}

export function usualAddress({ exchange, account }: SignedInCall) {
  const { symbol, coinName } = receivingOf(exchange, account);
  return { symbol, coinName, status: '0' };
}

export function setUsualAddress({ exchange, account, body }: SignedInCall) {
  const symbol = optionalText(body, 'symbol') ?? '';
  Object.assign(receivingOf(exchange, account), {
    symbol,
    coinName: symbol && (optionalText(body, 'coinName') ?? ''),
  });
  return null;
}
