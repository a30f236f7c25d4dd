import { useRef, useState } from 'react';

/**
 * For what a button begins and nobody should begin twice: `isBusy` until it is done. What is begun
 * meanwhile is dropped: a second tap may come before the button is drawn as busy.
 */
export function useBusy() {
  const [isBusy, setBusy] = useState(false);
  const isUnderWay = useRef(false);
  const run = async <T>(action: () => Promise<T>): Promise<T | undefined> => {
    if (isUnderWay.current) return undefined;
    isUnderWay.current = true;
    setBusy(true);
    return action().finally(() => {
      isUnderWay.current = false;
      setBusy(false);
    });
  };
  return { isBusy, run };
}
