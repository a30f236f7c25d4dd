import type { ReactNode } from 'react';
import { createStore } from 'zustand/vanilla';
import { appBackLayer, type BackLayer } from './BackLayer';

/** How an overlay that code has opened is shown and ended. `Sheet` and `Dialog` take the first three as they are. */
export interface OverlayControl<T> {
  readonly open: boolean;
  /** The user turns it away: its opener gets `undefined`. */
  readonly onClose: () => void;
  /** It has left the screen. */
  readonly onClosed: () => void;
  /** Closes it with the value that its opener gets. */
  readonly close: (value: T) => void;
}

export interface OpenedOverlay {
  readonly key: number;
  readonly layer: BackLayer;
  /** What had the focus before it. */
  readonly opener: Element | null;
  /** False while it is on its way out. */
  readonly open: boolean;
  readonly draw: (open: boolean) => ReactNode;
  /** Takes it away at once. */
  readonly drop: () => void;
}

/** The last one lies on top. */
export const openedOverlays = createStore<readonly OpenedOverlay[]>(() => []);

/**
 * What code opens stands on the top `page`: the next page covers it, and it ends with its own. `shown` is
 * the same, or the lock above it. Another tab leaves the page where it is, and makes a new `visit`.
 * There is nothing to go back to from the first page.
 */
export const frontLayers = createStore(() => ({
  page: appBackLayer,
  shown: appBackLayer,
  visit: '',
  isFirst: false,
}));

export interface OverlayOptions {
  /** For what concerns the whole app: it stays whatever happens to the pages. */
  aboveAllPages?: boolean | undefined;
  /** It goes, unanswered, when this is aborted: what is meant for one user isn't shown to the next. */
  goesWith?: AbortSignal | undefined;
}

let lastKey = 0;

/** Shows what `show` draws and ends with the value that it is closed with. */
export function openOverlay<T>(
  show: (control: OverlayControl<T>) => ReactNode,
  { aboveAllPages = false, goesWith }: OverlayOptions = {},
): Promise<T | undefined> {
  // Its script may have been on its way for long.
  if (goesWith?.aborted) return Promise.resolve(undefined);
  const key = ++lastKey;
  const layer = aboveAllPages ? appBackLayer : frontLayers.getState().page;
  const opener = globalThis.document?.activeElement ?? null;
  const update = (change: (overlay: OpenedOverlay) => OpenedOverlay[]) =>
    openedOverlays.setState(
      (overlays) => overlays.flatMap((other) => (other.key === key ? change(other) : other)),
      true,
    );
  const onClosed = () => update(() => []);
  return new Promise((resolve) => {
    const close = (value?: T) => {
      resolve(value);
      update((overlay) => [{ ...overlay, open: false }]);
    };
    const control = { close, onClose: () => close(), onClosed };
    const drop = () => {
      resolve(undefined);
      onClosed();
    };
    goesWith?.addEventListener('abort', drop);
    const draw = (open: boolean) => show({ ...control, open });
    openedOverlays.setState(
      (overlays) => [...overlays, { key, layer, opener, open: true, draw, drop }],
      true,
    );
  });
}

let accountsGone = 0;

/** Answers later whether the account that was there is still the one that pages belong to. */
export function watchAccount(): () => boolean {
  const before = accountsGone;
  return () => accountsGone === before;
}

/** A page has gone, or the account that it belonged to: what stood on it goes too. */
export function dropPageOverlays(layer?: BackLayer) {
  if (!layer) accountsGone += 1;
  for (const overlay of openedOverlays.getState()) {
    if (layer ? overlay.layer === layer : overlay.layer !== appBackLayer) overlay.drop();
  }
}
