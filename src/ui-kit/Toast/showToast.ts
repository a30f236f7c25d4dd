import { createStore } from 'zustand/vanilla';

export type ToastKind = 'plain' | 'success' | 'warning' | 'info';

interface News {
  /** It names what it is about: an equal one is about another one like it. */
  readonly isNamed?: boolean;
  /** Whose news it is, if not everybody's: see `endNewsOfOthers`. */
  readonly owner?: string | null;
}

export interface Toast extends News {
  readonly key: number;
  readonly text: string;
  readonly kind: ToastKind;
  /** Of news: the next one comes below it, and not in its place. */
  readonly onRead?: () => void;
}

/** The latest, and what stands above it, as it has yet to be read. */
interface Shown {
  readonly toast: Toast | null;
  readonly unread: readonly Toast[];
}

export const toastStore = createStore<Shown>(() => ({ toast: null, unread: [] }));
/** Whether somebody can look: the app is in front, and not locked. */
export const sight = createStore(() => ({ isFree: true }));

let lastKey = 0;
const read = new WeakSet<Toast>();

function show(text: string, kind: ToastKind, onRead?: () => void, news?: News): Toast {
  const { toast, unread } = toastStore.getState();
  const above = toast?.onRead && !read.has(toast) ? [...unread, toast] : unread;
  const isEqual = (one: Toast) => !news?.isNamed && one.text === text && one.kind === kind;
  // "Done" twice says no more than once: the later one stands for both.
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

/** For the view, when it has stood there long enough. */
export function noteRead(toast: Toast) {
  read.add(toast);
  toast.onRead?.();
}

export const hideToast = (gone: Toast) =>
  toastStore.setState(({ toast, unread }) => ({
    toast: toast === gone ? null : toast,
    unread: unread.filter((one) => one !== gone),
  }));

/** A short message in the middle of the screen, which goes by itself, or when the next one comes. */
export function showToast(text: string | null | undefined, kind: ToastKind = 'plain') {
  if (text) show(text, kind);
}

/** Says what came of something, and stays until somebody can look. Ends when it has been read. */
export const showNews = (text: string | undefined, kind: ToastKind = 'plain', news?: News) =>
  new Promise<void>((onRead) => (text ? show(text, kind, onRead, news) : onRead()));

/** Says that something is being looked for. Call what it answers as soon as that is known. */
export function showSearch(text: string): () => void {
  const shown = show(text, 'info');
  return () => hideToast(shown);
}
