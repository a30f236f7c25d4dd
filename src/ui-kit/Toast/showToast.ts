import { createStore } from 'zustand/vanilla';

export type ToastKind = 'plain' | 'success' | 'warning' | 'info';

interface Toast {
  readonly key: number;
  readonly text: string;
  readonly kind: ToastKind;
  readonly onRead: () => void;
  /** Somebody waits until it has been read. */
  readonly isWaitedFor: boolean;
}

interface Options {
  /** Called when it has stood there long enough to be seen, or the next one has taken its place. */
  readonly onRead?: () => void;
}

export const toastStore = createStore<{ toast: Toast | null }>(() => ({ toast: null }));

let lastKey = 0;
/** Whether somebody can look: the app is in front, and not locked. */
export const sight = createStore(() => ({ isFree: true }));
/** What came while nobody could look. */
let unseen: readonly Toast[] = [];

toastStore.subscribe(({ toast }) => {
  const [next, ...others] = unseen;
  if (toast || !next) return;
  unseen = others;
  toastStore.setState({ toast: next });
});

/**
 * A short message in the middle of the screen, which goes by itself. The next one takes its place,
 * unless the user has yet to see what came of something.
 */
export function showToast(
  text: string | null | undefined,
  kind: ToastKind = 'plain',
  { onRead }: Options = {},
) {
  if (!text) return onRead?.();
  const isWaitedFor = onRead !== undefined;
  const next: Toast = { key: ++lastKey, text, kind, onRead: onRead ?? (() => {}), isWaitedFor };
  const { toast } = toastStore.getState();
  if (toast?.isWaitedFor && !sight.getState().isFree) {
    if (isWaitedFor) unseen = [...unseen, next];
    return;
  }
  toast?.onRead();
  toastStore.setState({ toast: next });
}
