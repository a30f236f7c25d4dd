import type { ReactNode } from 'react';
import { createStore } from 'zustand/vanilla';
import { appBackLayer, type BackLayer } from './BackLayer';

/**
 * Controls an overlay that was opened with `openOverlay`. `Sheet` and `Dialog` accept the first
 * three fields as props.
 */
export interface OverlayControl<T> {
  readonly open: boolean;
  /** Called when the user dismisses the overlay. `openOverlay` then resolves to `undefined`. */
  readonly onClose: () => void;
  /** Called when the overlay has left the screen. */
  readonly onClosed: () => void;
  /** Closes the overlay. `openOverlay` resolves to `value`. */
  readonly close: (value: T) => void;
}

export interface OpenedOverlay {
  readonly key: number;
  readonly layer: BackLayer;
  /** Element that had the focus before the overlay was opened. */
  readonly opener: Element | null;
  /** False during the closing animation. */
  readonly open: boolean;
  readonly render: (open: boolean) => ReactNode;
  /** Removes the overlay immediately, without an animation. */
  readonly remove: () => void;
}

/** The last one is on top. */
export const openedOverlays = createStore<readonly OpenedOverlay[]>(() => []);

/**
 * What is currently in front:
 * - `page`: layer of the top page, on which `openOverlay` opens overlays
 * - `visible`: layer of the app lock if it is shown, otherwise the same as `page`
 * - `visit`: identifies the visit to the page; switching tabs changes it, but not `page`
 * - `isFirst`: whether there is no page to go back to
 */
export const frontLayers = createStore(() => ({
  page: appBackLayer,
  visible: appBackLayer,
  visit: '',
  isFirst: false,
}));

export interface OverlayOptions {
  /**
   * For overlays that concern the whole app. They stay open when the page or the account changes.
   */
  aboveAllPages?: boolean | undefined;
  /**
   * Aborting this signal removes the overlay, and `openOverlay` resolves to `undefined`. Keeps one
   * user's overlay from being shown to the next.
   */
  signal?: AbortSignal | undefined;
}

let lastKey = 0;

/** Opens the overlay that `renderOverlay` returns. Resolves to the value that it is closed with. */
export function openOverlay<T>(
  renderOverlay: (control: OverlayControl<T>) => ReactNode,
  { aboveAllPages = false, signal }: OverlayOptions = {},
): Promise<T | undefined> {
  // The signal may have been aborted while the overlay's script was loading.
  if (signal?.aborted) return Promise.resolve(undefined);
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
    const remove = () => {
      resolve(undefined);
      onClosed();
    };
    signal?.addEventListener('abort', remove);
    const render = (open: boolean) => renderOverlay({ ...control, open });
    openedOverlays.setState(
      (overlays) => [...overlays, { key, layer, opener, open: true, render, remove }],
      true,
    );
  });
}

let signOutCount = 0;

/** Returns a function that checks whether the current account is still signed in. */
export function createSameAccountCheck(): () => boolean {
  const countBefore = signOutCount;
  return () => signOutCount === countBefore;
}

/**
 * Removes the overlays of a closed page or, without `layer`, of all pages after a sign-out.
 * Overlays above all pages stay.
 */
export function removePageOverlays(layer?: BackLayer) {
  if (!layer) signOutCount += 1;
  for (const overlay of openedOverlays.getState()) {
    if (layer ? overlay.layer === layer : overlay.layer !== appBackLayer) overlay.remove();
  }
}
