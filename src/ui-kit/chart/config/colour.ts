import { ReadError, text } from '@/lib/read';
import { type Codec, orDefault } from './codec';

/** Colour in the form `#rrggbbaa`, which canvases accept. Stored as `0xaarrggbb`. */
export type Colour = `#${string}`;

export const TRANSPARENT: Colour = '#00000000';
export const BLACK: Colour = '#000000ff';

/**
 * Converts `aarrggbb` to `#rrggbbaa`. Longer values are cut to their last eight digits, like a
 * 32-bit number.
 */
function fromArgb(hex: string): Colour {
  const argb = hex.toLowerCase().slice(-8).padStart(8, '0');
  return `#${argb.slice(2)}${argb.slice(0, 2)}`;
}

/**
 * Parses a colour: `0xff2196f3`, `#2196F3` and `2196f3` are the same. Returns null for an empty
 * text, and for invalid digits after `0x`.
 */
export function readColour(value: unknown): Colour | null {
  if (value === undefined || value === null) return null;
  const trimmed = text(value).trim();
  if (trimmed === '') return null;
  if (trimmed.startsWith('0x'))
    return /^0x[\da-f]+$/i.test(trimmed) ? fromArgb(trimmed.slice(2)) : null;
  const hex = trimmed.replaceAll('#', '');
  if (!/^[\da-f]+$/i.test(hex)) throw new ReadError('a colour', value);
  return fromArgb(hex.length === 6 ? `ff${hex}` : hex);
}

export const writeColour = (colour: Colour) => `0x${colour.slice(7)}${colour.slice(1, 7)}`;

/** Reads an empty text, or invalid digits after `0x`, as transparent. */
export const colour: Codec<Colour> = {
  read: (value) => readColour(text(value)) ?? TRANSPARENT,
  write: writeColour,
};

/** Reads a missing or empty colour as the fallback. */
export const colourOr = (fallback: Colour): Codec<Colour> => ({
  read: (value) => readColour(value) ?? fallback,
  write: writeColour,
});

export const blackByDefault = orDefault<Colour>(BLACK, colour);

/**
 * Returns the colour with another opacity, from 0 to 1. The alpha byte is rounded half up: 0.5
 * becomes `80`.
 */
export const withAlpha = (colour: Colour, alpha: number): Colour =>
  `#${colour.slice(1, 7)}${Math.round(alpha * 255)
    .toString(16)
    .padStart(2, '0')}`;

export const isVisible = (colour: Colour | null): colour is Colour =>
  colour !== null && !colour.endsWith('00');
