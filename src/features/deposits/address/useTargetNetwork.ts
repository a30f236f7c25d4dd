import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { isExplicitlyOpen, isNetworkOpen, networksQuery } from '@/data/networks';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

/** Coin and network whose deposit address is displayed. */
export interface DepositTarget {
  readonly coin: string;
  /** `name` of the network; null until one is chosen. */
  readonly network: string | null;
}

const RELOAD_SECONDS = 10;

/**
 * Returns the chosen network while it is open. Never replaces it with another one, whose addresses
 * may look the same. If the user hasn't chosen a network and only one is open, it is chosen
 * automatically.
 */
export function useTargetNetwork({ coin, network }: DepositTarget) {
  const networks = useQuery(networksQuery('deposit', coin));
  // Check regularly, so that the address disappears when its network closes.
  useIntervalTask(RELOAD_SECONDS, () => void networks.refetch({ cancelRefetch: false }), {
    waitsFirst: true,
    paused: !networks.data,
  });
  const openNetworks =
    networks.data?.filter((candidate) => isNetworkOpen(candidate, 'deposit')) ?? [];
  const [first, second] = openNetworks.filter((candidate) =>
    isExplicitlyOpen(candidate, 'deposit'),
  );
  const [onlyNetwork, setOnlyNetwork] = useState<DepositTarget | null>(null);
  const selectedName = network ?? (onlyNetwork?.coin === coin ? onlyNetwork.network : null);
  if (selectedName === null && first?.name && !second)
    setOnlyNetwork({ coin, network: first.name });
  return {
    networks,
    selectedNetwork: openNetworks.find(({ name }) => name === selectedName) ?? null,
  };
}
