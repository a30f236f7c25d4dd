import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';

interface Opening {
  /** The middle of what it grows from, on the screen. */
  readonly from: { readonly x: number; readonly y: number };
  readonly isGuided?: boolean;
}

/** Ends when the user has closed it again. */
export async function openAssistant({ from, isGuided = false }: Opening): Promise<void> {
  const parts = await loadOverlay(() => import('./AssistantPanel'));
  if (!parts) return;
  // The panel begins below the top of the screen, and on a wide one it stands in the middle.
  const origin = `calc(${from.x}px - max(0px, 50vw - 280px)) calc(${from.y}px - var(--inset-top) - 44px)`;
  await openOverlay<void>((control) => (
    <parts.AssistantPanel {...control} origin={origin} isGuided={isGuided} />
  ));
}
