import type { AddressTarget, KnownAddress, KnownPayee, PayeeContact } from '@/data/addressBook';
import type { CoinNetwork } from '@/data/networks';

/** Amounts are decimal strings, in units of `coin`. */
interface WithdrawalAmounts {
  readonly coin: string;
  /** Amount that arrives. */
  readonly amount: string;
  /** Charged on top of `amount`. */
  readonly fee: string;
  readonly decimals: number;
}

export interface AddressWithdrawal extends WithdrawalAmounts {
  readonly kind: 'chain';
  readonly network: CoinNetwork;
  readonly address: string;
  readonly memo: string;
  /** Address book entry that the user selected, or null. */
  readonly saved: KnownAddress | null;
}

export interface UserPayment extends WithdrawalAmounts {
  readonly kind: 'internal';
  readonly contact: PayeeContact;
  readonly uid: string;
  readonly nickname: string;
  readonly avatarUrl: string;
  readonly remark: string;
  /** Address book entry that the user selected, or null. */
  readonly saved: KnownPayee | null;
  /** Whether the user selected the payee from a list that marks them as trusted. */
  readonly isTrusted: boolean;
}

/** Withdrawal exactly as the user confirms it, and as it is sent. */
export type Withdrawal = AddressWithdrawal | UserPayment;

/** Returns network, address and memo in the format of the requests. */
export const toAddressTarget = ({
  network,
  address,
  memo,
}: Pick<AddressWithdrawal, 'network' | 'address' | 'memo'>): AddressTarget => ({
  networkLabel: network.showName || network.name || '',
  address,
  memo,
});

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    withdrawal: Withdrawal;
  }
}
