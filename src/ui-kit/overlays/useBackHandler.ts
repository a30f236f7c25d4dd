import { use, useEffectEvent, useLayoutEffect } from 'react';
import { BackLayerContext } from './BackLayer';

/**
 * While `active`, the back gesture and the back button run `onBack` instead of leaving the page:
 * for a form with steps, or a page that asks before it loses what was typed. Sheets and dialogs
 * use `useOverlay`.
 */
export function useBackHandler(active: boolean, onBack: () => unknown) {
  const layer = use(BackLayerContext);
  const handle = useEffectEvent(onBack);
  // At once: the next press may come as soon as the last step is drawn.
  useLayoutEffect(() => (active ? layer.add(() => handle()) : undefined), [active, layer]);
}
