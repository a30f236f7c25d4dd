import { useStore } from 'zustand';
import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { holds, onTopOf } from './holds';

/** What keeps still the page, sheet or dialog that the user sees. */
export const useHoldsOnTop = () =>
  onTopOf(useStore(holds), useStore(openedOverlays), useStore(frontLayers));
