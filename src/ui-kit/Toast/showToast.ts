import { createStore } from 'zustand/vanilla';

const SHOWN_MS = 2_000;

export type ToastKind = 'plain' | 'success' | 'warning' | 'info';

interface Toast {
  readonly key: number;
  readonly text: string;
  readonly kind: ToastKind;
}

export const toastStore = createStore<{ toast: Toast | null }>(() => ({ toast: null }));

let lastKey = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

/** A short message in the middle of the screen, which goes by itself. The next one takes its place. */
export function showToast(text: string | null | undefined, kind: ToastKind = 'plain') {
  if (!text) return;
  clearTimeout(timer);
  toastStore.setState({ toast: { key: ++lastKey, text, kind } });
  timer = setTimeout(() => toastStore.setState({ toast: null }), SHOWN_MS);
}
