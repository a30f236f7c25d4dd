import type { CoinNetwork } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { fitsAddressPatterns } from '@/lib/text/fitsAddressPatterns';
import type { PaymentDirection } from './joinNetworks';

/** Whether an address on this network needs a memo (also called tag). */
export type MemoRule = 'none' | 'optional' | 'needed';

/** By `tagType`. With 1 or any other value, a memo is optional. */
const MEMO_RULES: Readonly<Record<number, MemoRule>> = { 0: 'none', 2: 'needed' };

export const memoRuleOf = ({ tagType }: CoinNetwork): MemoRule =>
  MEMO_RULES[tagType ?? 1] ?? 'optional';

/**
 * Returns whether the address can belong to this network. An empty address counts as valid, as the
 * user hasn't entered it yet.
 */
export const isValidAddress = (address: string, network: CoinNetwork): boolean =>
  address.trim() === '' || fitsAddressPatterns(address, network.regular);

/** Splits "Ethereum(ERC20)" into the network "Ethereum" and the standard "ERC20". */
export function splitNetworkName({ mainChainName, mainChainSymbol }: CoinNetwork) {
  const full = mainChainName || mainChainSymbol || '';
  const standard = /\((.*?)\)/.exec(full)?.[1] ?? '';
  return { name: full.replace(/(?<=.)\(.*/, ''), standard };
}

/**
 * Returns the minimum deposit or withdrawal with all its decimals. If it were rounded down, users
 * could send too little, and lose the money. Empty if there is no minimum.
 */
export function formatMinAmount(network: CoinNetwork, direction: PaymentDirection): string {
  const amount = tryParseDecimal(network[`${direction}Min`]);
  return amount ? formatDecimal(amount, undefined, { trimZeros: true }) : '';
}
