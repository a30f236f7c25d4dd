export type PacketState = 'refunded' | 'allClaimed' | 'expired' | 'inProgress';

export interface PacketFacts {
  readonly isRefunded: boolean;
  readonly isAllClaimed: boolean;
  readonly isExpired: boolean;
}

/** The first that fits: a packet that ran out in time is no expired one. */
export function packetState({ isRefunded, isAllClaimed, isExpired }: PacketFacts): PacketState {
  if (isRefunded) return 'refunded';
  if (isAllClaimed) return 'allClaimed';
  return isExpired ? 'expired' : 'inProgress';
}
