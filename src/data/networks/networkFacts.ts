import type { CoinNetwork } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { fitsAddressPatterns } from '@/lib/text/fitsAddressPatterns';
import type { NetworkWay } from './joinNetworks';

/** Whether an address on this network has a memo (a tag) beside it. */
export type MemoRule = 'none' | 'optional' | 'needed';

const MEMO_RULES: Readonly<Record<number, MemoRule>> = { 0: 'none', 2: 'needed' };

export const memoRuleOf = ({ tagType }: CoinNetwork): MemoRule =>
  MEMO_RULES[tagType ?? 1] ?? 'optional';

/** Whether the address may belong to this network; an empty one hasn't been given yet. */
export const fitsNetwork = (address: string, network: CoinNetwork): boolean =>
  address.trim() === '' || fitsAddressPatterns(address, network.regular);

/** "Ethereum(ERC20)" is the network "Ethereum" with the standard "ERC20". */
export function networkName({ mainChainName, mainChainSymbol }: CoinNetwork) {
  const full = mainChainName || mainChainSymbol || '';
  const standard = /\((.*?)\)/.exec(full)?.[1] ?? '';
  return { name: full.replace(/(?<=.)\(.*/, ''), standard };
}

/** The least amount with all its digits: what is less would be lost. Empty where there is none. */
export function leastAmount(network: CoinNetwork, way: NetworkWay): string {
  const amount = tryParseDecimal(network[`${way}Min`]);
  return amount ? formatDecimal(amount, undefined, { trimZeros: true }) : '';
}
