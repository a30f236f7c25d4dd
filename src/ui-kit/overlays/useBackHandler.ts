import { use, useEffectEvent, useLayoutEffect } from 'react';
import { BackLayerContext } from './BackLayer';

/**
 * While `active`, the back gesture and the back button call `onBack` instead of leaving the page.
 * For example for forms with several steps, and for pages that ask before they discard input.
 * Sheets and dialogs use `useOverlayBackHandler`.
 */
export function useBackHandler(active: boolean, onBack: () => unknown) {
  const layer = use(BackLayerContext);
  const handle = useEffectEvent(onBack);
  // A layout effect, because the user may press "Back" again as soon as the last step is displayed.
  useLayoutEffect(() => (active ? layer.add(() => handle()) : undefined), [active, layer]);
}
