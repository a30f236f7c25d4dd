import { useRef, useState } from 'react';
import { UserLeftError } from '../LoadingOverlay/blockPageWhile';
import { showLoading } from '../LoadingOverlay/showLoading';

interface Options {
  /**
   * Whether the page is blocked while the action runs. False for slow actions that change nothing,
   * or whose effect is shown immediately.
   */
  readonly blocksPage?: boolean;
}

/**
 * Runs the action of a button, and ignores further calls of `run` until it has finished: a second
 * tap may arrive before the button is rendered as busy. By default the page is blocked as well (see
 * `showLoading`). If the user goes back from the blocked page, the button is free again.
 */
export function useBusy({ blocksPage = true }: Options = {}) {
  const [isBusy, setBusy] = useState(false);
  const isRunning = useRef(false);
  const run = async <T>(action: () => Promise<T>): Promise<T | undefined> => {
    if (isRunning.current) return undefined;
    isRunning.current = true;
    setBusy(true);
    const onEnd = () => {
      isRunning.current = false;
      setBusy(false);
    };
    const unblock = blocksPage ? showLoading({ onEnd }) : onEnd;
    try {
      return await action();
    } catch (error) {
      if (error instanceof UserLeftError) return undefined;
      throw error;
    } finally {
      unblock();
    }
  };
  return { isBusy, run };
}
