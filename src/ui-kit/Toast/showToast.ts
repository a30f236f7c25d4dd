import { createStore } from 'zustand/vanilla';

export type ToastKind = 'plain' | 'success' | 'warning' | 'info';

interface Toast {
  readonly key: number;
  readonly text: string;
  readonly kind: ToastKind;
  readonly onRead: () => void;
}

interface Options {
  /** Called when it has stood there long enough to be seen, or the next one has taken its place. */
  readonly onRead?: () => void;
}

export const toastStore = createStore<{ toast: Toast | null }>(() => ({ toast: null }));

let lastKey = 0;

/** A short message in the middle of the screen, which goes by itself. The next one takes its place. */
export function showToast(
  text: string | null | undefined,
  kind: ToastKind = 'plain',
  { onRead = () => {} }: Options = {},
) {
  if (!text) return onRead();
  toastStore.getState().toast?.onRead();
  toastStore.setState({ toast: { key: ++lastKey, text, kind, onRead } });
}
