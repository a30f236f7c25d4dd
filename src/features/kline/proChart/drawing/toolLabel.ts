import type { DrawingToolType } from './types';

const ACTION_LABELS: Readonly<Partial<Record<DrawingToolType, string>>> = {
  removeAllShapes: 'market_klineRemoveAllShapes',
  removeAllStudies: 'market_klineRemoveAllStudies',
  removeAllShapesAndStudies: 'market_klineRemoveAll',
};

const camelCase = (name: string) =>
  name.replace(/(?:^|_)([a-z])/g, (_, letter: string) => letter.toUpperCase());

/** Returns the text key for the name of a tool: `market_klineDrawTrendLine` for `trend_line`. */
export const toolLabel = (tool: DrawingToolType) =>
  ACTION_LABELS[tool] ?? `market_klineDraw${camelCase(tool)}`;
