import type { RefObject } from 'react';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { notePanel } from './panelInFront';

interface Opening {
  /** What it grows from, and where the focus goes back to. */
  readonly from: RefObject<HTMLElement | null>;
  readonly isGuided?: boolean;
}

/** Ends when the user has closed it again. */
export async function openAssistant({ from, isGuided = false }: Opening): Promise<void> {
  const { x = 0, y = 0, width = 0, height = 0 } = from.current?.getBoundingClientRect() ?? {};
  const parts = await loadOverlay(() => import('./AssistantPanel'));
  if (!parts) return;
  // The panel begins below the top of the screen, and on a wide one it stands in the middle.
  const origin = `calc(${x + width / 2}px - max(0px, 50vw - 280px)) calc(${y + height / 2}px - var(--inset-top) - 44px)`;
  const noteClosed = notePanel();
  await openOverlay<void>((control) => (
    <parts.AssistantPanel {...control} opener={from} origin={origin} isGuided={isGuided} />
  ));
  noteClosed();
}
