import { useStore } from 'zustand';
import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { findTopBlocks, pageBlocks } from './pageBlocks';

/** Returns what blocks the page, sheet or dialog that the user sees. */
export const useTopBlocks = () =>
  findTopBlocks(useStore(pageBlocks), useStore(openedOverlays), useStore(frontLayers));
