/*
 * Converts insets, corners, sizes, rectangles, borders and shadows between their stored JSON and
 * plain objects. The readers accept several spellings of a shape and bring them to one form, and
 * the writers choose a form that reads back to the same value. Most numbers pass through
 * `lenientNumber`, so a missing or malformed one usually becomes 0 and doesn't fail the whole
 * configuration. The constants for no insets and no border are shared and must not be changed in
 * place.
 */
import { isRecord } from '@/lib/read';
import { type Codec, listOf, number, oneOf, optional, orDefault, record } from './codec';
import { BLACK, colourOr } from './colour';

/**
 * Reads a number, also from a string. Returns 0 for a string that isn't a number, and null for
 * other types.
 */
export function lenientNumber(value: unknown): number | null {
  if (typeof value === 'number') return value;
  // `|| 0` replaces the NaN of a text such as `abc`; `'3'` gives 3.
  return typeof value === 'string' ? Number(value) || 0 : null;
}

const lenientNumberCodec: Codec<number> = {
  read: (value) => lenientNumber(value) ?? 0,
  write: (value) => value,
};

/** Writes a number as a string with at least one decimal, such as `0.0`. */
const numberStringCodec: Codec<number> = {
  read: lenientNumberCodec.read,
  // 4 becomes `4.0`, while 2.5 stays `2.5`.
  write: (value) => (Number.isInteger(value) ? value.toFixed(1) : String(value)),
};

const sides = record({
  left: lenientNumberCodec,
  top: lenientNumberCodec,
  right: lenientNumberCodec,
  bottom: lenientNumberCodec,
});
const axes = record({ horizontal: lenientNumberCodec, vertical: lenientNumberCodec });

export interface Insets {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

export const insetsOf = (horizontal: number, vertical: number): Insets => ({
  left: horizontal,
  top: vertical,
  right: horizontal,
  bottom: vertical,
});

export const NO_INSETS = insetsOf(0, 0);

/**
 * One axis name is enough to choose the form by axis, and the other axis is then 0. Axis names win
 * over sides if both are present.
 */
export const insets: Codec<Insets> = {
  read(value) {
    const byAxis = axes.read(value);
    return isRecord(value) && ('horizontal' in value || 'vertical' in value)
      ? insetsOf(byAxis.horizontal, byAxis.vertical)
      : sides.read(value);
  },
  write(value) {
    const { left, top, right, bottom } = value;
    // Unequal sides can't be expressed by axis, so this check must come before the shorter forms.
    if (left !== right || top !== bottom) return sides.write(value);
    return left === 0 && top === 0 ? {} : { horizontal: left, vertical: top };
  },
};

interface Radius {
  readonly x: number;
  readonly y: number;
}

/** Stored as one number for a circular corner, and as `x:y` for an elliptical one. */
const radius: Codec<Radius> = {
  read(value) {
    // `4.0:2.0` splits into x = 4 and y = 2. A single value is used for both, so 4 gives a
    // circular corner and null a square one. More than two parts count as no radius.
    const parts = typeof value === 'string' ? value.split(':') : [value];
    if (parts.length > 2) return { x: 0, y: 0 };
    const [x, y = x] = parts;
    return { x: lenientNumber(x) ?? 0, y: lenientNumber(y) ?? 0 };
  },
  write({ x, y }) {
    // Null, unlike undefined, is kept by `record`, so a square corner still has its key in the
    // JSON.
    if (x === 0 && y === 0) return null;
    return x === y ? x : `${numberStringCodec.write(x)}:${numberStringCodec.write(y)}`;
  },
};

export const corners = record({
  topLeft: radius,
  topRight: radius,
  bottomLeft: radius,
  bottomRight: radius,
});

export function cornersOf(x: number) {
  // The four corners share this object, so it must not be modified.
  const round = { x, y: x };
  return { topLeft: round, topRight: round, bottomLeft: round, bottomRight: round };
}

export const size = record({ width: lenientNumberCodec, height: lenientNumberCodec });

/**
 * Uses the insets type for edges: left 10 and width 30 give right 40. Without `left` or `top` the
 * value counts as empty, even if `right` is set. It is written by its four sides, without a width,
 * so the next read takes the edges as they are.
 */
export const rect: Codec<Insets> = {
  read(value) {
    const { left, top, right, bottom } = sides.read(value);
    const { width, height } = size.read(value);
    if (!isRecord(value) || !('left' in value || 'top' in value)) return NO_INSETS;
    return 'width' in value && 'height' in value
      ? { left, top, right: left + width, bottom: top + height }
      : { left, top, right, bottom };
  },
  write: sides.write,
};

const offset = record({ dx: numberStringCodec, dy: numberStringCodec });

const solidSide = record({
  color: colourOr(BLACK),
  width: { read: (value) => lenientNumber(value) ?? 1, write: (value) => value } as Codec<number>,
  style: {
    // Anything but `none` is solid, including a missing style.
    read: (value) => (value === 'none' ? 'none' : 'solid'),
    write: (value) => value,
  } as Codec<'none' | 'solid'>,
});

export const NO_BORDER = { color: BLACK, width: 0, style: 'none' } as const;

/**
 * Only an empty object means no border. As soon as one member is present, the others get the
 * defaults of a visible line: black, width 1, solid.
 */
export const borderSide: typeof solidSide = {
  read: (value) =>
    isRecord(value) && Object.keys(value).length === 0 ? NO_BORDER : solidSide.read(value),
  write: solidSide.write,
};

export const shadows = optional(
  listOf(
    record({
      color: colourOr(BLACK),
      offset,
      blurRadius: numberStringCodec,
      spreadRadius: numberStringCodec,
      blurStyle: orDefault('normal', oneOf(['normal', 'solid', 'outer', 'inner'], 'normal')),
    }),
  ),
);

/**
 * Strict, unlike the shapes above: a number stored as a string throws here.
 */
export const numbers = listOf(number);
