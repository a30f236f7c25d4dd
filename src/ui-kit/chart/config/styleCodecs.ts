/*
 * Reads and writes the paints, lines, points and labels in a saved chart configuration, and builds
 * such values in code. The exported types are derived from the codecs, so a property added to a
 * codec also becomes part of its type, and the builder functions below have to supply it. Line
 * styles contain a paint, and labels contain a text style.
 */
import { flag, integer, number, oneOf, optional, orDefault, record, type ValueOf } from './codec';
import { BLACK, blackByDefault, type Colour, colour, TRANSPARENT, withAlpha } from './colour';
import { borderSide, corners, insets, numbers } from './shapeCodecs';
import { textStyleCodec, textStyleOf } from './textStyleCodec';

const BLEND_MODES = [
  ...['clear', 'src', 'dst', 'srcOver', 'dstOver', 'srcIn', 'dstIn', 'srcOut', 'dstOut'],
  ...['srcATop', 'dstATop', 'xor', 'plus', 'modulate', 'screen', 'overlay', 'darken', 'lighten'],
  ...['colorDodge', 'colorBurn', 'hardLight', 'softLight', 'difference', 'exclusion', 'multiply'],
  ...['hue', 'saturation', 'color', 'luminosity'],
];

/**
 * For `style` and `blendMode` the default is given twice, to `orDefault` and to `oneOf`, and the
 * two have to agree.
 */
const paintConfigCodec = record({
  color: orDefault<Colour>(TRANSPARENT, colour),
  strokeWidth: orDefault(0, number),
  style: orDefault('stroke', oneOf(['fill', 'stroke'], 'stroke')),
  blendMode: orDefault('srcOver', oneOf(BLEND_MODES, 'srcOver')),
  isAntiAlias: orDefault(true, flag),
});

export type PaintConfig = ValueOf<typeof paintConfigCodec>;

/**
 * Has to stand above `lineConfigCodec`, which calls it for a default while the module is loading.
 */
export const stroke = (color: Colour, strokeWidth: number): PaintConfig => ({
  color,
  strokeWidth,
  style: 'stroke',
  blendMode: 'srcOver',
  isAntiAlias: true,
});

export const lineStyleCodec = orDefault('solid', oneOf(['solid', 'dashed', 'dotted'], 'solid'));

/**
 * `length` is only for lines that don't run across the whole chart. `dashes` contains the
 * alternating lengths of dashes and gaps.
 */
export const lineConfigCodec = record({
  type: lineStyleCodec,
  length: optional(number),
  dashes: orDefault([3, 3], numbers),
  paint: orDefault(stroke(TRANSPARENT, 0.5), paintConfigCodec),
});

export type LineConfig = ValueOf<typeof lineConfigCodec>;

/**
 * `dashes` is filled in although the line is solid, because the type requires it.
 */
export const solidLine = (color: Colour, width: number, length: number | null = null) =>
  ({ type: 'solid', length, dashes: [3, 3], paint: stroke(color, width) }) satisfies LineConfig;

export const dashedLine = (color: Colour, width: number, dashes = [3, 3]) =>
  ({ type: 'dashed', length: null, dashes, paint: stroke(color, width) }) satisfies LineConfig;

/** Filled circle with an optional ring around it. */
export const pointConfigCodec = record({
  radius: orDefault(2, number),
  width: orDefault(2, number),
  color: blackByDefault,
  borderWidth: optional(number),
  borderColor: optional(colour),
});

export type PointConfig = ValueOf<typeof pointConfigCodec>;

/**
 * The ring is as wide as the radius of the dot: at a scale of 1.5 both are 3. `width` is
 * explicitly 0, unlike the codec's default of 2.
 */
export const ringedPoint = (color: Colour, scale: number): PointConfig => ({
  radius: 2 * scale,
  width: 0,
  color,
  borderWidth: 2 * scale,
  borderColor: withAlpha(color, 0.5),
});

/** Label: the style of its text, and the box around it. */
export const textAreaConfigCodec = record({
  style: orDefault(textStyleOf({ color: BLACK, fontSize: 20, height: 1 }), textStyleCodec),
  textAlign: orDefault(
    'start',
    oneOf(['left', 'right', 'center', 'justify', 'start', 'end'], 'start'),
  ),
  textWidth: optional(number),
  minWidth: optional(number),
  maxWidth: optional(number),
  maxLines: optional(integer),
  background: optional(colour),
  padding: optional(insets),
  border: optional(borderSide),
  borderRadius: optional(corners),
});

export type TextAreaConfig = ValueOf<typeof textAreaConfigCodec>;

/**
 * Reads an empty object to get the defaults, then lays the attributes over them. The merge is
 * shallow, so a given `style` replaces the default style as a whole.
 */
export const textAreaOf = (attributes: Partial<TextAreaConfig>): TextAreaConfig => ({
  ...textAreaConfigCodec.read({}),
  ...attributes,
});
