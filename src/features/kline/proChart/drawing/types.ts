import type { DrawingCommands, DrawingState, DrawingTool } from '@/ui-kit/chart/drawings/types';

/** What the tools' menu offers beside the tools. */
export type DrawingAction = 'removeAllShapes' | 'removeAllStudies' | 'removeAllShapesAndStudies';

/** `openDrawingTools(): Promise<DrawingToolType | undefined>` in this folder is the menu. */
export type DrawingToolType = DrawingTool | DrawingAction;

/**
 * `DrawingBar` in this folder takes the place of the row below the chart while a tool is in the
 * user's hand or a drawing is chosen: which one, how to leave it, its colour, text and rubber. It
 * also asks for the text that a drawing waits for.
 */
export interface DrawingBarProps {
  readonly state: DrawingState;
  readonly drawings: DrawingCommands;
}
