import { useRef, useState } from 'react';
import { HasLeft, showLoading } from '../LoadingOverlay/showLoading';

interface Options {
  /** False for what may take long, and changes nothing or shows at once: the page can be used meanwhile. */
  readonly holds?: boolean;
  /**
   * For a form whose requests have keys of their own: while a late one is looked for, another one may
   * leave, for another coin say.
   */
  readonly endsWithHold?: boolean;
}

/**
 * For what a button begins and nobody should begin twice: `isBusy` until it is done. What is begun
 * meanwhile is dropped: a second tap may come before the button is drawn as busy. From the tap on nothing
 * can be changed on the page.
 */
export function useBusy({ holds = true, endsWithHold = false }: Options = {}) {
  const [isBusy, setBusy] = useState(false);
  const underWay = useRef<object>(null);
  const run = async <T>(action: () => Promise<T>): Promise<T | undefined> => {
    if (underWay.current) return undefined;
    const own = {};
    underWay.current = own;
    setBusy(true);
    const end = () => {
      if (underWay.current !== own) return;
      underWay.current = null;
      setBusy(false);
    };
    const free = holds ? showLoading(endsWithHold ? { onEnd: end } : {}) : () => {};
    try {
      return await action();
    } catch (error) {
      if (error instanceof HasLeft) return undefined;
      throw error;
    } finally {
      free();
      end();
    }
  };
  return { isBusy, run };
}
