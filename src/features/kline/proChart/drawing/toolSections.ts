/*
 * Defines what the tool menu offers and in which order; the menu renders this list as it stands.
 * Sections go from top to bottom, and the tools of a section from left to right in a scrolling
 * row. The type checker doesn't notice a tool that is in no section, but the menu test does, as it
 * compares the tiles with the icons.
 */
import type { DrawingToolType } from './types';

/**
 * The menu uses the titles as React keys, so they must differ, and no more than one section can do
 * without a title.
 */
interface ToolSection {
  /** Text key. */
  readonly title?: string;
  /**
   * A tool may be repeated in another section but not within one, where it is the React key.
   */
  readonly tools: readonly DrawingToolType[];
}

/**
 * Sections of the menu, from top to bottom. Some tools belong to two of them. The inner arrays have
 * no meaning: they only keep several tools on one line.
 */
export const TOOL_SECTIONS: readonly ToolSection[] = [
  {
    tools: [
      ...(['measure', 'eraser'] as const),
      ...(['removeAllShapes', 'removeAllStudies', 'removeAllShapesAndStudies'] as const),
    ],
  },
  {
    title: 'market_klineTrendLineTool',
    tools: ['trend_line', 'ray', 'info_line', 'extended', 'path', 'curve'],
  },
  {
    title: 'market_klineGannFibTools',
    tools: [
      ...(['fib_retracement', 'fib_trend_ext', 'fib_channel'] as const),
      ...(['fib_timezone', 'fib_speed_resist_arcs', 'fib_trend_time'] as const),
    ],
  },
  {
    title: 'market_klinePattern',
    tools: [
      ...(['xabcd_pattern', 'abcd_pattern', 'head_and_shoulders'] as const),
      ...(['elliott_impulse_wave', 'elliott_triangle_wave', 'elliott_correction'] as const),
    ],
  },
  {
    title: 'market_klinePredictionMeasure',
    tools: [
      ...(['long_position', 'short_position', 'forecast', 'rotated_rectangle'] as const),
      ...(['head_and_shoulders', 'elliott_impulse_wave'] as const),
      ...(['elliott_triangle_wave', 'elliott_correction'] as const),
    ],
  },
  {
    title: 'market_klineGeometricShape',
    tools: [
      ...(['brush', 'highlighter', 'arrow_marker'] as const),
      ...(['arrow_up', 'arrow_down', 'arrow_left', 'arrow_right'] as const),
      ...(['rectangle', 'rotated_rectangle', 'path', 'circle', 'ellipse'] as const),
      ...(['arc', 'triangle', 'curve', 'double_curve'] as const),
    ],
  },
  {
    title: 'market_klineNote',
    tools: [
      ...(['text', 'anchored_text', 'note', 'signpost'] as const),
      ...(['comment', 'price_label', 'price_note', 'flag'] as const),
    ],
  },
  { title: 'market_klineVision', tools: ['emoji', 'sticker', 'icon'] },
];
