import type { AddressTarget, Contact, KnownAddress, KnownPayee } from '@/data/addressBook';
import type { CoinNetwork } from '@/data/networks';

/** Decimal texts, in the coin. */
interface Sum {
  readonly coin: string;
  /** What arrives. */
  readonly amount: string;
  /** Comes on top of it. */
  readonly fee: string;
  readonly decimals: number;
}

export interface AddressWithdrawal extends Sum {
  readonly kind: 'chain';
  readonly network: CoinNetwork;
  readonly address: string;
  readonly memo: string;
  /** The entry of the address book that it was chosen by, if any. */
  readonly saved: KnownAddress | null;
}

export interface UserPayment extends Sum {
  readonly kind: 'internal';
  readonly contact: Contact;
  readonly uid: string;
  readonly nickname: string;
  readonly avatarUrl: string;
  readonly remark: string;
  /** The entry of the address book that they were chosen by, if any. */
  readonly saved: KnownPayee | null;
  /** Chosen from a list, where they are trusted. */
  readonly isTrusted: boolean;
}

/** All that the user confirms, and nothing else is sent. */
export type Withdrawal = AddressWithdrawal | UserPayment;

/** As requests name the place. */
export const targetOf = ({
  network,
  address,
  memo,
}: Pick<AddressWithdrawal, 'network' | 'address' | 'memo'>): AddressTarget => ({
  networkLabel: network.showName || network.name || '',
  address,
  memo,
});

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    withdrawal: Withdrawal;
  }
}
