import { useStore } from 'zustand';
import { futuresPublicStream, spotPublicStream } from './streams';

/** Whether the prices on screen are old, although the exchange itself may be reached. */
export function usePricesStandStill(): boolean {
  const spot = useStore(spotPublicStream.silent);
  const futures = useStore(futuresPublicStream.silent);
  return spot || futures;
}
