import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { isNetworkOpen, isSurelyOpen, networksQuery } from '@/data/networks';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

/** Which address the user wants. */
export interface DepositTarget {
  readonly coin: string;
  /** The `name` of the network; null until one is chosen. */
  readonly network: string | null;
}

const SECONDS = 10;

/**
 * The network of the target as long as it is open: no other one takes its place, whose addresses may
 * look the same. Where none was chosen the only open one will do, and is chosen then.
 */
export function useTargetNetwork({ coin, network }: DepositTarget) {
  const networks = useQuery(networksQuery('deposit', coin));
  // One that closes while its address is shown takes it away.
  useIntervalTask(SECONDS, () => void networks.refetch({ cancelRefetch: false }), {
    firstCounter: 1,
    paused: !networks.data,
  });
  const open = networks.data?.filter((one) => isNetworkOpen(one, 'deposit')) ?? [];
  const [first, second] = open.filter((one) => isSurelyOpen(one, 'deposit'));
  const [only, setOnly] = useState<DepositTarget | null>(null);
  const wanted = network ?? (only?.coin === coin ? only.network : null);
  if (wanted === null && first?.name && !second) setOnly({ coin, network: first.name });
  return { networks, chosen: open.find(({ name }) => name === wanted) ?? null };
}
