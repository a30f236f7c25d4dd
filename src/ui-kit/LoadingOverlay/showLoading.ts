import { createStore } from 'zustand/vanilla';

/** How many are waiting. */
export const loadingStore = createStore(() => 0);

/** Keeps all touches away, and soon shows why, until the answer is called. */
export function showLoading(): () => void {
  loadingStore.setState((count) => count + 1, true);
  let isShown = true;
  return () => {
    if (!isShown) return;
    isShown = false;
    loadingStore.setState((count) => count - 1, true);
  };
}

/** Covers the screen until the answer is there. */
export const whileLoading = <T>(answer: Promise<T>): Promise<T> => answer.finally(showLoading());
