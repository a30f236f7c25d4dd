export type PacketState = 'refunded' | 'allClaimed' | 'expired' | 'inProgress';

export interface PacketFacts {
  readonly isRefunded: boolean;
  readonly isAllClaimed: boolean;
  readonly isExpired: boolean;
}

/**
 * Returns the first state that applies: a packet that was completely claimed before it expired
 * isn't `expired`.
 */
export function packetState({ isRefunded, isAllClaimed, isExpired }: PacketFacts): PacketState {
  if (isRefunded) return 'refunded';
  if (isAllClaimed) return 'allClaimed';
  return isExpired ? 'expired' : 'inProgress';
}
