/*
 * Reads and checks the outside address of a withdrawal. `readTarget` finds the network, tests
 * address and memo against its rules, and returns coin and network along with the target, so that
 * callers needn't look them up again. Whether withdrawals are open is a separate question, which
 * `checkNetworkIsOpen` answers for that result.
 */
import { fitsAddressPatterns } from '@/lib/text/fitsAddressPatterns';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { optionalText, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { depositAddressOf, findNetwork } from '../deposits/addresses';
import { findOpenNetworks, isCoinOpen } from '../networks/findOpenNetworks';

/**
 * With any other `tagType` than these two, the memo is optional and isn't checked.
 */
const MEMO_REQUIRED = 2;
const NO_MEMO = 0;

/**
 * Destination outside the exchange. The same address on another network, or with another memo, is a
 * different destination.
 */
export interface Target {
  readonly coin: string;
  /**
   * Holds the `mainChainName` of the network, not the `name` that requests send as `symbol`.
   */
  readonly network: string;
  readonly address: string;
  readonly memo: string;
}

export const isSameTarget = (one: Target, other: Target): boolean =>
  one.coin === other.coin &&
  one.network === other.network &&
  one.address === other.address &&
  one.memo === other.memo;

type Body = Record<string, unknown>;

/**
 * Reads the destination from a request, and refuses an invalid one. `names` are the names of the
 * fields; `symbol` contains the `name` of a network.
 */
export function readTarget(
  exchange: Exchange,
  account: Account,
  body: Body,
  names: { readonly symbol: string; readonly address: string },
) {
  const { coin, network } = findNetwork(exchange, textField(body, names.symbol));
  const address = textField(body, names.address);
  const memo = optionalText(body, 'memo') ?? '';
  // Spaces around the address are refused, not removed.
  if (address !== address.trim() || !fitsAddressPatterns(address, network.regular)) {
    throw refusals.wrongAddress();
  }
  if (network.tagType === MEMO_REQUIRED && memo === '') throw refusals.memoMissing();
  if (network.tagType === NO_MEMO && memo !== '') throw refusals.memoNotSupported();
  const ownAddress = depositAddressOf(account, network);
  // Address and memo must both match: the account's own deposit address with another memo is a
  // different destination.
  if (ownAddress.address === address && ownAddress.memo === memo) throw refusals.ownAddress();
  const target: Target = { coin: coin.name, network: network.mainChainName, address, memo };
  return { coin, network, target };
}

export function checkNetworkIsOpen(
  exchange: Exchange,
  { coin, network }: ReturnType<typeof readTarget>,
) {
  // Coin and network can be closed separately, so both are checked. Networks are compared by
  // `name` here.
  const networks = findOpenNetworks(exchange, 'withdraw', coin);
  if (
    !isCoinOpen(exchange, 'withdraw', coin.name) ||
    !networks.some(({ name }) => name === network.name)
  ) {
    throw refusals.withdrawalsPaused();
  }
}
