/*
 * Bundles what the share views need to present one deposit address.
 */
import type { DepositAddress } from '@/data/deposits';
import type { CoinNetwork } from '@/data/networks';

export interface SharedAddress {
  readonly coin: string;
  readonly network: CoinNetwork;
  readonly address: DepositAddress;
}
