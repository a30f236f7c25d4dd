import { createStore } from 'zustand/vanilla';

export type ToastKind = 'plain' | 'success' | 'warning' | 'info';

interface News {
  /**
   * Whether the text names what it is about, such as a payment. Two equal texts then mean two
   * payments, and aren't merged.
   */
  readonly isNamed?: boolean;
  /**
   * User id of the only user who may see the message. Null if everyone may. See `dismissToastsOfOthers`.
   */
  readonly owner?: string | null;
}

export interface Toast extends News {
  readonly key: number;
  readonly text: string;
  readonly kind: ToastKind;
  /**
   * Only set by `showToastUntilRead`. The next message is then displayed below this one, instead of replacing
   * it.
   */
  readonly onRead?: () => void;
}

/** The latest message, and the unread ones that are displayed above it. */
interface Shown {
  readonly toast: Toast | null;
  readonly unread: readonly Toast[];
}

export const toastStore = createStore<Shown>(() => ({ toast: null, unread: [] }));
/** Whether the user can see the app: it is in the foreground and not locked. */
export const appVisibility = createStore(() => ({ isFree: true }));

let lastKey = 0;
const read = new WeakSet<Toast>();

function show(text: string, kind: ToastKind, onRead?: () => void, news?: News): Toast {
  const { toast, unread } = toastStore.getState();
  const above = toast?.onRead && !read.has(toast) ? [...unread, toast] : unread;
  const isEqual = (one: Toast) => !news?.isNamed && one.text === text && one.kind === kind;
  // Merges equal messages, such as "Done". Once the new one is read, the old ones count as read,
  // too.
  const readers = [...above.filter(isEqual), { onRead }].flatMap((one) => one.onRead ?? []);
  const next: Toast = {
    ...news,
    key: ++lastKey,
    text,
    kind,
    ...(readers[0] && { onRead: () => void readers.map((hear) => hear()) }),
  };
  toastStore.setState({ toast: next, unread: above.filter((one) => !isEqual(one)) });
  return next;
}

/** Called by the view when the message has been visible for long enough. */
export function markToastRead(toast: Toast) {
  read.add(toast);
  toast.onRead?.();
}

export const hideToast = (gone: Toast) =>
  toastStore.setState(({ toast, unread }) => ({
    toast: toast === gone ? null : toast,
    unread: unread.filter((one) => one !== gone),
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
  news?: News,
) => new Promise<void>((onRead) => (text ? show(text, kind, onRead, news) : onRead()));

/**
 * Shows that the exchange's records are being checked for an action. Call the returned function to
 * hide the message when the result is known.
 */
export function showCheckingToast(text: string): () => void {
  const shown = show(text, 'info');
  return () => hideToast(shown);
}
