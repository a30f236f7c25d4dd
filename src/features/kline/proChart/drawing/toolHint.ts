/*
 * Chooses the hint from the drawing state by the first check that matches, so `progress` is read
 * only once a tool other than the eraser is active.
 */
import type { useText } from '@/texts';
import type { DrawingState } from '@/ui-kit/chart/drawings/types';

/** Returns the text that tells the user what to do next. */
export function toolHint({ progress, tool }: DrawingState, t: ReturnType<typeof useText>): string {
  if (!tool) return t('kline_drawChosenHint');
  if (tool === 'eraser') return t('kline_drawEraseHint');
  if (!progress) return t('kline_drawFreehandHint');
  if (progress.pointsNeeded === null) return t('kline_drawPathHint');
  if (progress.pointsNeeded === 1) return t('kline_drawHint');
  // Counts from 1: with 0 of 3 points set, asks for point 1 of 3.
  return t('kline_drawPointHint', { point: progress.pointsSet + 1, all: progress.pointsNeeded });
}
