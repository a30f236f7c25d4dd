import { createStore } from 'zustand/vanilla';

export type ToastKind = 'plain' | 'success' | 'warning' | 'info';

interface ToastOptions {
  /**
   * Whether the text contains the title of an action, such as a payment. Two equal texts then mean
   * two payments, and aren't merged.
   */
  readonly hasTitle?: boolean;
  /**
   * ID of the only user who may see the message. Null if everyone may. See
   * `dismissToastsOfOthers`.
   */
  readonly owner?: string | null;
}

export interface Toast extends ToastOptions {
  readonly key: number;
  readonly text: string;
  readonly kind: ToastKind;
  /**
   * Only set by `showToastUntilRead`. The next message is then displayed below this one, instead of
   * replacing it.
   */
  readonly onRead?: () => void;
}

/** The latest message, and the unread ones that are displayed above it. */
interface ToastState {
  readonly toast: Toast | null;
  readonly unread: readonly Toast[];
}

export const toastStore = createStore<ToastState>(() => ({ toast: null, unread: [] }));
/** Whether the user can see the app: it is in the foreground and not locked. */
export const appVisibility = createStore(() => ({ isVisible: true }));

let lastKey = 0;
const readToasts = new WeakSet<Toast>();

function show(text: string, kind: ToastKind, onRead?: () => void, options?: ToastOptions): Toast {
  const { toast, unread } = toastStore.getState();
  const unreadToasts = toast?.onRead && !readToasts.has(toast) ? [...unread, toast] : unread;
  const isEqual = (other: Toast) =>
    !options?.hasTitle && other.text === text && other.kind === kind;
  // Merges equal messages, such as "Done". Once the new one is read, the old ones count as read,
  // too.
  const listeners = [...unreadToasts.filter(isEqual), { onRead }].flatMap(
    (message) => message.onRead ?? [],
  );
  const next: Toast = {
    ...options,
    key: ++lastKey,
    text,
    kind,
    ...(listeners[0] && { onRead: () => void listeners.map((onRead) => onRead()) }),
  };
  toastStore.setState({ toast: next, unread: unreadToasts.filter((other) => !isEqual(other)) });
  return next;
}

/** Called by the view when the message has been visible for long enough. */
export function markToastRead(toast: Toast) {
  readToasts.add(toast);
  toast.onRead?.();
}

export const hideToast = (hidden: Toast) =>
  toastStore.setState(({ toast, unread }) => ({
    toast: toast === hidden ? null : toast,
    unread: unread.filter((other) => other !== hidden),
  }));

/**
 * Shows a short message in the middle of the screen. It disappears after a few seconds, or when the
 * next one is shown.
 */
export function showToast(text: string | null | undefined, kind: ToastKind = 'plain') {
  if (text) show(text, kind);
}

/**
 * Shows the outcome of an action. The message stays until the user can see it. Resolves when it has
 * been read.
 */
export const showToastUntilRead = (
  text: string | undefined,
  kind: ToastKind = 'plain',
  options?: ToastOptions,
) => new Promise<void>((onRead) => (text ? show(text, kind, onRead, options) : onRead()));

/**
 * Shows that the exchange's records are being checked for an action. Call the returned function to
 * hide the message when the result is known.
 */
export function showCheckingToast(text: string): () => void {
  const toast = show(text, 'info');
  return () => hideToast(toast);
}
