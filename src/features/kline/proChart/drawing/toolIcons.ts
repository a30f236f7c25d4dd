/*
 * Assigns an icon to every entry of the tool menu, for the menu tiles and the drawing bar. Where
 * no Lucide icon is used, `createIcon` builds one from SVG path text, so both kinds are used in
 * the same way. Paths are put together by joining strings: each piece starts with an absolute `M`,
 * so it doesn't depend on where the previous piece ended.
 */
import {
  ArrowBigDown,
  ArrowBigLeft,
  ArrowBigRight,
  ArrowBigUp,
  Brush,
  Circle,
  createLucideIcon,
  Ellipse,
  Eraser,
  Flag,
  Highlighter,
  type LucideIcon,
  MapPin,
  MessageSquareText,
  RectangleHorizontal,
  Ruler,
  Signpost,
  Smile,
  Star,
  Sticker,
  Triangle,
  Type,
} from 'lucide-react';
import { connectedPointsPath as joined } from './connectedPointsPath';
import type { DrawingToolType } from './types';

/** Creates an icon from an SVG path in a 24 × 24 grid. */
const createIcon = (d: string) => createLucideIcon('', [['path', { d, key: d }]]);

/**
 * Shared by the three removal icons, which each add a mark inside. The body narrows from x
 * 5.5–18.5 at the top to 6.5–17.5 near the bottom, so a mark must stay within that.
 */
const BIN =
  'M3 6h18M8 6V4a1 1 0 0 1 1-1h6a1 1 0 0 1 1 1v2M5.5 6l1 14a1 1 0 0 0 1 1h9a1 1 0 0 0 1-1l1-14';
/**
 * Sits in the bottom right corner, from x 17.5 and y 15.5 to y 21. The wave that it is added to
 * ends at the top right, at 21, 2, and leaves this corner free.
 */
const DIGIT_5 = 'M21 15.5h-3.5v2.3h1.6a1.6 1.6 0 0 1 0 3.2h-1.6';
/**
 * Fills the same corner as the digit. Its wave ends above it, at 20.5, 12.
 */
const LETTER_E = 'M21 15.5h-3.5V21H21M17.5 18.2h2.8';
/**
 * The larger part of an ellipse, open to the right. Its wave ends to the left of it, at 15.5, 18.
 */
const LETTER_C = 'M21 16.2a2 2.75 0 1 0 0 4.1';

/**
 * The `Record` type makes a missing tool a compile error. With several points, `joined` draws
 * rings and straight lines between them; with one point, just a ring, so curves call it once per
 * end and add their own line. Lines that continue past a ring start just outside it. For `ray`,
 * the ring at 12, 12 has a radius of 1.75, which is about 1.24 along each axis on the diagonal, so
 * its edge is near 13.24, 10.76 and the rest starts at 13.3, 10.7.
 */
export const TOOL_ICONS: Readonly<Record<DrawingToolType, LucideIcon>> = {
  removeAllShapes: createIcon(`${BIN}M9.5 17l5-6`),
  removeAllStudies: createIcon(`${BIN}M8.5 14c1.2-3 2.2-3 3.5 0s2.3 3 3.5 0`),
  removeAllShapesAndStudies: createIcon(`${BIN}M10 11v6M14 11v6`),
  measure: Ruler,
  eraser: Eraser,
  trend_line: createIcon(joined([5, 18], [19, 6])),
  ray: createIcon(`${joined([4, 20], [12, 12])}M13.3 10.700L22 2`),
  info_line: createIcon(`${joined([4, 20], [16, 11])}M4 4h9M4 8h6`),
  extended: createIcon(`M2 22l4.8-4.8${joined([8, 16], [16, 8])}M17.2 6.800L22 2`),
  path: createIcon(joined([4, 17], [9, 7], [14, 15], [20, 5])),
  curve: createIcon(`${joined([4, 19])}${joined([20, 5])}M4.3 17.200C5.5 9 10 5.3 18.2 5`),
  fib_retracement: createIcon(
    `M8.7 4H21M3 9h18M3 14h18M3 20h12.3${joined([7, 4])}${joined([17, 20])}`,
  ),
  fib_trend_ext: createIcon(`${joined([4, 20], [7, 8], [10.5, 15])}M14 4h8M14 9h8M14 14h8M14 20h8`),
  fib_channel: createIcon(`${joined([4, 11], [14, 4])}M4 16.500L19 6M6 20.500L21 10`),
  fib_timezone: createIcon('M3 3v18M6 3v18M9.5 3v18M14.5 3v18M21.5 3v18'),
  fib_speed_resist_arcs: createIcon(
    `${joined([12, 5])}M7.5 5a4.5 4.5 0 0 0 9 0M4.5 5a7.5 7.5 0 0 0 15 0M1.5 5a10.5 10.5 0 0 0 21 0`,
  ),
  fib_trend_time: createIcon(
    `${joined([4, 10], [9, 4], [13, 10])}M13 14v7M16 14v7M18 14v7M22 14v7`,
  ),
  xabcd_pattern: createIcon('M2 19L6.5 5l5.5 9.500L17.5 4 22 19l-10-4.500z'),
  abcd_pattern: createIcon(joined([4, 19], [9, 7], [14, 15], [20, 4])),
  head_and_shoulders: createIcon('M1.5 18L6 10l3 5 3-11 3 11 3-5 4.5 8M2 18h20'),
  elliott_impulse_wave: createIcon(`M2 20l4-8 3 4 5-11 3 5 4-8${DIGIT_5}`),
  elliott_triangle_wave: createIcon(`M2 3l4 17 4.5-13 3.5 8 3.5-6 3 3${LETTER_E}`),
  elliott_correction: createIcon(`M2 3l5 11 4.5-7 4 11${LETTER_C}`),
  long_position: createIcon('M3 3h18v18H3zM3 15h18M12 12V6M9.5 8.500L12 6l2.5 2.5'),
  short_position: createIcon('M3 3h18v18H3zM3 9h18M12 12v6M9.5 15.500L12 18l2.5-2.5'),
  forecast: createIcon(`${joined([4, 20])}M6.5 17.500l2-2M11 13l2-2M15.5 8.500L20 4M14.5 4H20v5.5`),
  rotated_rectangle: createIcon('M9 2.500l13 9-7 10-13-9z'),
  brush: Brush,
  highlighter: Highlighter,
  arrow_marker: createIcon('M2.5 17.500L13 7l-3-3h11v11l-3-3L6.5 21.500z'),
  arrow_up: ArrowBigUp,
  arrow_down: ArrowBigDown,
  arrow_left: ArrowBigLeft,
  arrow_right: ArrowBigRight,
  rectangle: RectangleHorizontal,
  circle: Circle,
  ellipse: Ellipse,
  arc: createIcon(`${joined([4, 17])}${joined([20, 17])}M4.3 15.200a8 8 0 0 1 15.4 0`),
  triangle: Triangle,
  double_curve: createIcon(
    `${joined([3.5, 12])}${joined([20.5, 12])}M4 10.300C6 3 10 5 12 12s6 9 8 1.7`,
  ),
  text: Type,
  anchored_text: createIcon(
    'M5 8V6h14v2M12 6v8M10 14h4M3 3h2M3 3v2M21 3h-2M21 3v2M3 21h2M3 21v-2M21 21h-2M21 21v-2',
  ),
  note: MapPin,
  signpost: Signpost,
  comment: MessageSquareText,
  price_label: createIcon('M3 4h18v11h-6l-3 5-3-5H3zM7.5 9.500h9'),
  price_note: createIcon(`${joined([4, 20])}M5.3 18.700L11 12M8 4h14v8H8zM11.5 8h7`),
  flag: Flag,
  emoji: Smile,
  sticker: Sticker,
  icon: Star,
};
