import type { RefObject } from 'react';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { markPanelOpen } from './panelInFront';

interface OpenAssistantOptions {
  /** Element from which the panel grows, and which gets the focus back when the panel closes. */
  readonly from: RefObject<HTMLElement | null>;
  /** Whether the tour for new users continues in the panel. */
  readonly isGuided?: boolean;
}

/** Opens the assistant. Resolves when the user has closed it. */
export async function openAssistant({
  from,
  isGuided = false,
}: OpenAssistantOptions): Promise<void> {
  const { x = 0, y = 0, width = 0, height = 0 } = from.current?.getBoundingClientRect() ?? {};
  const module = await loadOverlay(() => import('./AssistantPanel'));
  if (!module) return;
  // Converts the position on the screen to one in the panel, which starts below the top of the
  // screen and is centred on wide ones.
  const origin = `calc(${x + width / 2}px - max(0px, 50vw - 280px)) calc(${y + height / 2}px - var(--inset-top) - 44px)`;
  const markPanelClosed = markPanelOpen();
  await openOverlay<void>((control) => (
    <module.AssistantPanel {...control} opener={from} origin={origin} isGuided={isGuided} />
  ));
  markPanelClosed();
}
