import { use, useEffect, useEffectEvent } from 'react';
import { BackLayerContext } from './BackLayer';

/**
 * While `active`, the back gesture and the back button run `onBack` instead of leaving the page:
 * for a form with steps, or a page that asks before it loses what was typed. Sheets and dialogs
 * use `useOverlay`.
 */
export function useBackHandler(active: boolean, onBack: () => unknown) {
  const layer = use(BackLayerContext);
  const handle = useEffectEvent(onBack);
  useEffect(() => (active ? layer.add(() => handle()) : undefined), [active, layer]);
}
