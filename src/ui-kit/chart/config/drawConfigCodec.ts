/*
 * Defines the stored form of the drawing tools' settings and their defaults for a theme. Nested
 * codecs for the magnifier and the drawing parameters supply a fallback for missing members, and
 * reading an empty object yields a full set of them. `defaultDrawConfig` reuses these sets and
 * replaces the parts that depend on the theme's colours or scale. The fallbacks are created while
 * the module loads, so the nested codecs must come before the ones that use them.
 */
import type { ChartTheme } from './ChartTheme';
import { flag, listOf, number, oneOf, optional, orDefault, record, type ValueOf } from './codec';
import { colour } from './colour';
import {
  borderSide,
  cornersOf,
  insets,
  insetsOf,
  NO_BORDER,
  NO_INSETS,
  numbers,
  shadows,
  size,
} from './shapeCodecs';
import {
  dashedLine,
  lineConfigCodec,
  pointConfigCodec,
  ringedPoint,
  solidLine,
  textAreaConfigCodec,
  textAreaOf,
} from './styleCodecs';
import { textStyleOf } from './textStyleCodec';

/**
 * `as const` keeps the texts as literals starting with `#`, as the colour type demands. The codecs
 * don't tie the number of colours to the number of rates: by default there are 7 colours and 11
 * rates.
 */
const FIBONACCI_COLOURS = [
  '#ff1744ff',
  '#ff9100ff',
  '#ffea00ff',
  '#00e676ff',
  '#18ffffff',
  '#2979ffff',
  '#651fffff',
] as const;

/**
 * A name that isn't listed reads as `none` and doesn't cause an error.
 */
const clipCodec = oneOf(['none', 'hardEdge', 'antiAlias', 'antiAliasWithSaveLayer'], 'none');

/**
 * `decorationShadows` needs no default of its own, since its codec already reads a missing value
 * as null. A missing `shapeSide` means no border, but one with just a colour gets a solid border
 * of width 1.
 */
const magnifierConfigCodec = record({
  enable: orDefault(true, flag),
  margin: orDefault(NO_INSETS, insets),
  size: orDefault({ width: 80, height: 80 }, size),
  magnificationScale: orDefault(2, number),
  clipBehavior: orDefault('none', clipCodec),
  decorationOpactity: orDefault(1, number),
  decorationShadows: shadows,
  shapeSide: orDefault(NO_BORDER, borderSide),
});

/**
 * The arrow angle is in radians: π / 6 is 30 degrees. A missing `priceText` or `angleText` stays
 * null, whereas `fibText` gets a full default style. `toReversed` returns a copy, so the fan
 * colours don't disturb the order of the shared list.
 */
const drawParamsCodec = record({
  arrowsRadians: orDefault(Math.PI / 6, number),
  arrowsLen: orDefault(16, number),
  priceText: optional(textAreaConfigCodec),
  priceTextMargin: orDefault(NO_INSETS, insets),
  angleText: optional(textAreaConfigCodec),
  angleBaseLineMinLen: orDefault(80, number),
  angleRadSize: orDefault({ width: 50, height: 50 }, size),
  paralleBgOpacity: orDefault(0.1, number),
  rectangleBgOpacity: orDefault(0.1, number),
  fibRates: orDefault([0, 0.236, 0.382, 0.5, 0.618, 0.786, 1, 1.382, 1.5, 1.618, 2], numbers),
  fibColors: orDefault(FIBONACCI_COLOURS, listOf(colour)),
  fibBgOpacity: orDefault(0.1, number),
  fibText: orDefault(textAreaConfigCodec.read({}), textAreaConfigCodec),
  fibFansParams: orDefault([0, 0.25, 0.382, 0.5, 0.618, 0.75, 1], numbers),
  fibFansColors: orDefault(FIBONACCI_COLOURS.toReversed(), listOf(colour)),
  fibFansGridColor: optional(colour),
});

/**
 * Settings of the drawing tools. Saved as part of the chart configuration. Some, such as
 * `hitTestMinDistance`, have no effect: they are only loaded and saved again.
 */
export const drawConfigCodec = record({
  enable: orDefault(true, flag),
  allowSelectWhenExit: orDefault(true, flag),
  crosspoint: pointConfigCodec,
  crosshair: lineConfigCodec,
  drawLine: lineConfigCodec,
  useDrawLineColor: orDefault(true, flag),
  drawPoint: pointConfigCodec,
  ticksText: textAreaConfigCodec,
  spacing: number,
  ticksGapBgOpacity: orDefault(0.1, number),
  hitTestMinDistance: orDefault(10, number),
  magnetMinDistance: orDefault(10, number),
  magnifier: orDefault(magnifierConfigCodec.read({}), magnifierConfigCodec),
  drawParams: orDefault(drawParamsCodec.read({}), drawParamsCodec),
});

/**
 * Derived from the codec, so a new member there must also be given in the default below before the
 * code compiles.
 */
export type DrawConfig = ValueOf<typeof drawConfigCodec>;

/**
 * Lengths are multiplied by the scale; at 2, `drawPoint` has a radius of 18. The dashes follow the
 * spread of the solid line so that they replace its own. `drawParams` are taken over unscaled.
 */
export const defaultDrawConfig = ({ colours, scale }: ChartTheme): DrawConfig => ({
  enable: true,
  allowSelectWhenExit: true,
  crosspoint: ringedPoint(colours.drawing, scale),
  crosshair: dashedLine(colours.drawing, 0.5 * scale, [5, 3]),
  drawLine: { ...solidLine(colours.drawing, scale), dashes: [5, 3] },
  useDrawLineColor: true,
  drawPoint: {
    radius: 9 * scale,
    width: 0,
    color: '#ffffffff',
    borderWidth: scale,
    borderColor: colours.drawing,
  },
  ticksText: textAreaOf({
    style: textStyleOf({ color: '#ffffffff', fontSize: 10, height: 1 }),
    background: colours.drawingLabel,
    padding: insetsOf(2 * scale, 2 * scale),
    borderRadius: cornersOf(2 * scale),
  }),
  spacing: scale,
  ticksGapBgOpacity: 0.1,
  hitTestMinDistance: 10 * scale,
  magnetMinDistance: 10 * scale,
  magnifier: {
    ...magnifierConfigCodec.read({}),
    margin: insetsOf(scale, scale),
    size: { width: 80 * scale, height: 80 * scale },
    shapeSide: { color: colours.gridLine, width: scale, style: 'solid' },
  },
  drawParams: drawParamsCodec.read({}),
});
