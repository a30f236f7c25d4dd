import type { ConnectionKind } from '@/platform/connectivity';

export type NetworkType = 'none' | 'wifi' | 'mobile' | 'other';

/** A VPN is no connection by itself: what counts is what it runs over. */
export function networkTypeOf(kinds: readonly ConnectionKind[]): NetworkType {
  const carriers = kinds.filter((kind) => kind !== 'vpn');
  if (carriers.length === 0 || carriers.includes('none')) return 'none';
  if (carriers.includes('wifi')) return 'wifi';
  return carriers.includes('mobile') ? 'mobile' : 'other';
}
