import type { DrawingCommands, DrawingState, DrawingTool } from '@/ui-kit/chart/drawings/types';

/** Entries of the tool menu that delete something instead of drawing. */
export type RemovalCommand = 'removeAllShapes' | 'removeAllStudies' | 'removeAllShapesAndStudies';

/** Everything that the user can choose in the tool menu, see `chooseDrawingTool`. */
export type DrawingToolType = DrawingTool | RemovalCommand;

export interface DrawingBarProps {
  readonly state: DrawingState;
  readonly drawings: DrawingCommands;
}
