import { createHash } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { mayDeposit } from '../identity/identityOf';
import { networksOf } from '../networks/networks';
import { isOpen, openNetworks } from '../networks/openNetworks';

const BASE58 = '123456789ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnopqrstuvwxyz';
const HEX = '0123456789abcdef';

/** The same signs for the same seed, as many as wanted. */
function signsOf(seed: string, signs: string, length: number): string {
  const bytes = createHash('shake256', { outputLength: length }).update(seed).digest();
  return Array.from(bytes, (byte) => signs[byte % signs.length]).join('');
}

/** By network: what an address looks like. */
const SHAPES: Readonly<Record<string, (seed: string) => string>> = {
  BTC: (seed) => `1${signsOf(seed, BASE58, 33)}`,
  ERC20: (seed) => `0x${signsOf(seed, HEX, 40)}`,
  BEP20: (seed) => `0x${signsOf(seed, HEX, 40)}`,
  TRC20: (seed) => `T${signsOf(seed, BASE58, 33)}`,
  SOL: (seed) => signsOf(seed, BASE58, 44),
  XRP: (seed) => `r${signsOf(seed, BASE58, 33)}`,
  TON: (seed) => `UQ${signsOf(seed, BASE58, 46)}`,
};

/** All networks of all coins, by the `name` that requests use. */
export function findNetwork({ markets }: Exchange, name: string) {
  for (const coin of markets.coins()) {
    const network = Object.values(networksOf(coin)).find((one) => one.name === name);
    if (network) return { coin, network };
  }
  throw badParameter('symbol');
}

/** Where a network has memos, all users share an address, and the memo tells them apart. */
export function addressOf(account: Account, network: ReturnType<typeof findNetwork>['network']) {
  const hasMemo = network.tagType === 2;
  const owner = hasMemo ? 'all' : account.uid;
  const address = SHAPES[network.mainChainName]?.(`${owner} ${network.name}`) ?? '';
  const memo = hasMemo ? signsOf(`memo ${account.uid}`, '123456789', 8) : '';
  return { address, memo };
}

/** `{ "symbol": "USDTERC20" }`, the `name` of a network. */
export function chargeAddress({ exchange, account, body }: SignedInCall) {
  if (!mayDeposit(exchange, account)) throw refusals.depositsNotOpen();
  const { coin, network } = findNetwork(exchange, textField(body, 'symbol'));
  const networks = openNetworks(exchange, 'deposit', coin);
  if (
    !isOpen(exchange, 'deposit', coin.name) ||
    !networks.some(({ name }) => name === network.name)
  )
    throw refusals.depositsPaused();
  const { address, memo } = addressOf(account, network);
  const addressStr = memo ? `${address}_${memo}` : address;
  return { addressStr, addressQRCode: addressStr, memo };
}

export function shareAddress({ exchange, account, body }: SignedInCall) {
  const { coin, network } = findNetwork(exchange, textField(body, 'symbol'));
  const { address, memo } = addressOf(account, network);
  return `${coin.name} (${network.mainChainName}): ${address}${memo && `\nMemo: ${memo}`}`;
}
