import { createHash } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { mayDeposit } from '../identity/identityOf';
import { findOpenNetworks, isCoinOpen } from '../networks/findOpenNetworks';
import { networksOf } from '../networks/networks';

const BASE58 = '123456789ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnopqrstuvwxyz';
const HEX = '0123456789abcdef';

/** Returns `length` characters of `alphabet`, always the same ones for the same seed. */
function generateCharacters(seed: string, alphabet: string, length: number): string {
  const bytes = createHash('shake256', { outputLength: length }).update(seed).digest();
  return Array.from(bytes, (byte) => alphabet[byte % alphabet.length]).join('');
}

/** Functions that generate an address in the format of a network, by network name. */
const ADDRESS_GENERATORS: Readonly<Record<string, (seed: string) => string>> = {
  BTC: (seed) => `1${generateCharacters(seed, BASE58, 33)}`,
  ERC20: (seed) => `0x${generateCharacters(seed, HEX, 40)}`,
  BEP20: (seed) => `0x${generateCharacters(seed, HEX, 40)}`,
  TRC20: (seed) => `T${generateCharacters(seed, BASE58, 33)}`,
  SOL: (seed) => generateCharacters(seed, BASE58, 44),
  XRP: (seed) => `r${generateCharacters(seed, BASE58, 33)}`,
  TON: (seed) => `UQ${generateCharacters(seed, BASE58, 46)}`,
};

/** Finds a network of any coin by the `name` that requests use, such as `USDTERC20`. */
export function findNetwork({ markets }: Exchange, name: string) {
  for (const coin of markets.coins()) {
    const network = Object.values(networksOf(coin)).find((candidate) => candidate.name === name);
    if (network) return { coin, network };
  }
  throw badParameter('symbol');
}

/** On networks with memos, all users share one address, and the memo identifies the user. */
export function depositAddressOf(
  account: Account,
  network: ReturnType<typeof findNetwork>['network'],
) {
  const hasMemo = network.tagType === 2;
  const owner = hasMemo ? 'all' : account.uid;
  const address = ADDRESS_GENERATORS[network.mainChainName]?.(`${owner} ${network.name}`) ?? '';
  const memo = hasMemo ? generateCharacters(`memo ${account.uid}`, '123456789', 8) : '';
  return { address, memo };
}

/**
 * Returns the user's deposit address. Expects the `name` of a network: `{ "symbol": "USDTERC20" }`.
 */
export function getDepositAddress({ exchange, account, body }: SignedInCall) {
  if (!mayDeposit(exchange, account)) throw refusals.depositsNeedIdentity();
  const { coin, network } = findNetwork(exchange, textField(body, 'symbol'));
  const networks = findOpenNetworks(exchange, 'deposit', coin);
  if (
    !isCoinOpen(exchange, 'deposit', coin.name) ||
    !networks.some(({ name }) => name === network.name)
  )
    throw refusals.depositsPaused();
  const { address, memo } = depositAddressOf(account, network);
  const addressStr = memo ? `${address}_${memo}` : address;
  return { addressStr, addressQRCode: addressStr, memo };
}

export function depositAddressText({ exchange, account, body }: SignedInCall) {
  const { coin, network } = findNetwork(exchange, textField(body, 'symbol'));
  const { address, memo } = depositAddressOf(account, network);
  return `${coin.name} (${network.mainChainName}): ${address}${memo && `\nMemo: ${memo}`}`;
}
