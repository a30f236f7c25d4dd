import { useRef, useState } from 'react';
import { showLoading } from '../LoadingOverlay/showLoading';
import { HasGone } from '../LoadingOverlay/whileLoading';

interface Options {
  /** False for what may take long, and changes nothing or shows at once: the page can be used meanwhile. */
  readonly holds?: boolean;
}

/**
 * For what a button begins and nobody should begin twice: `isBusy` until it is done. What is begun
 * meanwhile is dropped: a second tap may come before the button is drawn as busy. From the tap on nothing
 * can be changed on the page; as soon as that is free again, or left, the button is so, too.
 */
export function useBusy({ holds = true }: Options = {}) {
  const [isBusy, setBusy] = useState(false);
  const isUnderWay = useRef(false);
  const run = async <T>(action: () => Promise<T>): Promise<T | undefined> => {
    if (isUnderWay.current) return undefined;
    isUnderWay.current = true;
    setBusy(true);
    const onEnd = () => {
      isUnderWay.current = false;
      setBusy(false);
    };
    const free = holds ? showLoading({ onEnd }) : onEnd;
    try {
      return await action();
    } catch (error) {
      if (error instanceof HasGone) return undefined;
      throw error;
    } finally {
      free();
    }
  };
  return { isBusy, run };
}
