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

interface OpenedOverlay {
  readonly key: number;
  readonly layer: BackLayer;
  readonly open: boolean;
  readonly close: () => void;
  readonly draw: (open: boolean) => ReactNode;
}

/** The last one lies on top. Those that are no longer open are on their way out. */
export const openedOverlays = createStore<readonly OpenedOverlay[]>(() => []);

let topPageLayer = () => appBackLayer;

/** What code opens stands on the top page: it is covered by the next page and ends with its own. */
export const provideTopPageLayer = (find: () => BackLayer) => {
  topPageLayer = find;
};

export interface OverlayOptions {
  /** For what concerns the whole app: it stays whatever happens to the pages. */
  aboveAllPages?: boolean | undefined;
}

let lastKey = 0;

/** Shows what `draw` returns, by `OpenedOverlays`, and ends with the value that it is closed with. */
export function openOverlay<T>(
  draw: (control: OverlayControl<T>) => ReactNode,
  { aboveAllPages = false }: OverlayOptions = {},
): Promise<T | undefined> {
  const key = ++lastKey;
  const layer = aboveAllPages ? appBackLayer : topPageLayer();
  return new Promise((resolve) => {
    const close = (value?: T) => {
      resolve(value);
      openedOverlays.setState(
        (overlays) =>
          overlays.map((overlay) => (overlay.key === key ? { ...overlay, open: false } : overlay)),
        true,
      );
    };
    const control = {
      close,
      onClose: () => close(),
      onClosed: () =>
        openedOverlays.setState((overlays) => overlays.filter((other) => other.key !== key), true),
    };
    const opened: OpenedOverlay = {
      key,
      layer,
      open: true,
      close: control.onClose,
      draw: (open) => draw({ ...control, open }),
    };
    openedOverlays.setState((overlays) => [...overlays, opened], true);
  });
}

/** A page, or an account, has gone, and with it all that stood on it. */
export function dropOverlays(isGone: (layer: BackLayer) => boolean) {
  const gone = openedOverlays.getState().filter(({ layer }) => isGone(layer));
  for (const overlay of gone) overlay.close();
  openedOverlays.setState((overlays) => overlays.filter(({ layer }) => !isGone(layer)), true);
}
