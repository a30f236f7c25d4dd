import { createStore } from 'zustand/vanilla';
import { appBackLayer, type BackLayer } from '../overlays/BackLayer';
import { markPageLeft } from '../overlays/createStillHereCheck';
import { frontLayers, type OpenedOverlay, openedOverlays } from '../overlays/openOverlay';

/**
 * Block on the page, sheet or dialog that was on top when an action started. Ends when the outcome
 * is known. Sheets and dialogs that open later lie above it, and can be used.
 */
export interface PageBlock {
  readonly id: number;
  readonly page: BackLayer;
  /**
   * Keys of the page's sheets and dialogs that were already open, and are blocked as well. Overlays
   * above all pages never are.
   */
  readonly blockedOverlays: readonly number[];
  /**
   * Until this time, no loading indicator is shown, and `button` still receives taps. 0 if it
   * doesn't wait for further taps.
   */
  readonly waitsForTapsUntil: number;
  /** Last tapped button, which has started the action. */
  readonly button: HTMLElement | null;
  /**
   * Element that had the focus, followed by the openers of the open dialogs. The first one that
   * still exists gets the focus back, as the tap may have closed the dialog with its button.
   */
  readonly focusTargets: readonly (Element | null)[];
  /**
   * Whether the app's first page is blocked, and no sheet or dialog on it. The user can't go back
   * from there.
   */
  readonly isOnFirstPage: boolean;
  /**
   * Whether going back only cancels the wait. The page stays open, with everything that the user
   * has entered.
   */
  readonly staysOnPage: boolean;
  /** Text that names the late request. Null while no request is late. */
  readonly lateText: string | null;
  /**
   * Called once, when the page is unblocked: the response has arrived, the user goes back, or a
   * late request no longer needs the block.
   */
  readonly onEnd: () => void;
}

export const pageBlocks = createStore<readonly PageBlock[]>(() => []);

/** Returns the blocks on the page, sheet or dialog that is currently on top. */
export function findTopBlocks(
  blocks: readonly PageBlock[],
  overlays: readonly OpenedOverlay[],
  { visible }: { readonly visible: BackLayer },
): readonly PageBlock[] {
  const overlaysOnTop = overlays.filter(
    ({ open, layer }) => open && (layer === visible || layer === appBackLayer),
  );
  return blocks.filter(
    ({ page, blockedOverlays }) =>
      page === visible && overlaysOnTop.every(({ key }) => blockedOverlays.includes(key)),
  );
}

export const getTopBlocks = () =>
  findTopBlocks(pageBlocks.getState(), openedOverlays.getState(), frontLayers.getState());

/**
 * Like `getTopBlocks`, but ignores the app lock: returns what blocks the page, sheet or dialog
 * below it.
 */
export const getBlocksUnderAppLock = () =>
  findTopBlocks(pageBlocks.getState(), openedOverlays.getState(), {
    visible: frontLayers.getState().page,
  });

export function endPageBlock({ id }: Pick<PageBlock, 'id'>) {
  const endedBlock = pageBlocks.getState().find((block) => block.id === id);
  pageBlocks.setState((all) => all.filter((block) => block !== endedBlock), true);
  endedBlock?.onEnd();
}

/** Time after which the user can go back from a blocked page. */
export const LATE_AFTER_MS = 3_000;

/**
 * Unblocks the page and cancels what the user has started there. Called when they go back from a
 * blocked page, even if only by a step within it.
 */
export function cancelPageBlocks() {
  markPageLeft();
  getTopBlocks().forEach(endPageBlock);
}
