import { useState } from 'react';

/** For what a button begins and nobody should begin twice: `isBusy` until it is done. */
export function useBusy() {
  const [isBusy, setBusy] = useState(false);
  const run = (action: () => Promise<unknown>) => {
    setBusy(true);
    return action().finally(() => setBusy(false));
  };
  return { isBusy, run };
}
