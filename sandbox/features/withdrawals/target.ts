import { fitsAddressPatterns } from '@/lib/text/fitsAddressPatterns';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { optionalText, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { addressOf, findNetwork } from '../deposits/addresses';
import { isOpen, openNetworks } from '../networks/openNetworks';

const NEEDED = 2;
const NONE = 0;

/** Where an outside address lies: coin, network, address and memo belong together. */
export interface Target {
  readonly coin: string;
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

/** Refuses what nothing could be sent to: `symbol` is the `name` of a network. */
export function readTarget(
  exchange: Exchange,
  account: Account,
  body: Body,
  names: { readonly symbol: string; readonly address: string },
) {
  const { coin, network } = findNetwork(exchange, textField(body, names.symbol));
  const address = textField(body, names.address);
  const memo = optionalText(body, 'memo') ?? '';
  if (address !== address.trim() || !fitsAddressPatterns(address, network.regular)) {
    throw refusals.wrongAddress();
  }
  if (network.tagType === NEEDED && memo === '') throw refusals.memoMissing();
  if (network.tagType === NONE && memo !== '') throw refusals.memoNotTaken();
  const own = addressOf(account, network);
  if (own.address === address && own.memo === memo) throw refusals.ownAddress();
  const target: Target = { coin: coin.name, network: network.mainChainName, address, memo };
  return { coin, network, target };
}

export function checkIsOpen(exchange: Exchange, { coin, network }: ReturnType<typeof readTarget>) {
  const networks = openNetworks(exchange, 'withdraw', coin);
  if (
    !isOpen(exchange, 'withdraw', coin.name) ||
    !networks.some(({ name }) => name === network.name)
  ) {
    throw refusals.withdrawalsPaused();
  }
}
