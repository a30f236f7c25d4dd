import type { DrawingTool } from '../types';
import * as fibonacci from './fibonacci';
import { forecast } from './forecast';
import * as lines from './lines';
import * as notes from './notes';
import * as patterns from './patterns';
import * as pictures from './pictures';
import { longPosition, shortPosition } from './positions';
import * as shapes from './shapes';
import type { ToolDefinition } from './ToolDefinition';

/** All tools except the eraser, which draws nothing. */
export const tools: Readonly<Record<Exclude<DrawingTool, 'eraser'>, ToolDefinition>> = {
  measure: lines.measure,
  trend_line: lines.trendLine,
  ray: lines.ray,
  info_line: lines.infoLine,
  extended: lines.extended,
  path: lines.path,
  curve: lines.curve,
  fib_retracement: fibonacci.fibRetracement,
  fib_trend_ext: fibonacci.fibTrendExt,
  fib_channel: fibonacci.fibChannel,
  fib_timezone: fibonacci.fibTimezone,
  fib_speed_resist_arcs: fibonacci.fibSpeedResistArcs,
  fib_trend_time: fibonacci.fibTrendTime,
  xabcd_pattern: patterns.xabcdPattern,
  abcd_pattern: patterns.abcdPattern,
  head_and_shoulders: patterns.headAndShoulders,
  elliott_impulse_wave: patterns.elliottImpulseWave,
  elliott_triangle_wave: patterns.elliottTriangleWave,
  elliott_correction: patterns.elliottCorrection,
  long_position: longPosition,
  short_position: shortPosition,
  forecast,
  rotated_rectangle: shapes.rotatedRectangle,
  brush: lines.brush,
  highlighter: lines.highlighter,
  arrow_marker: shapes.arrowMarker,
  arrow_up: shapes.arrowUp,
  arrow_down: shapes.arrowDown,
  arrow_left: shapes.arrowLeft,
  arrow_right: shapes.arrowRight,
  rectangle: shapes.rectangle,
  circle: shapes.circle,
  ellipse: shapes.ellipse,
  arc: lines.arc,
  triangle: shapes.triangle,
  double_curve: lines.doubleCurve,
  text: notes.text,
  anchored_text: notes.anchoredText,
  note: notes.note,
  signpost: notes.signpost,
  comment: notes.comment,
  price_label: notes.priceLabel,
  price_note: notes.priceNote,
  flag: notes.flag,
  emoji: pictures.emoji,
  sticker: pictures.sticker,
  icon: pictures.icon,
};
