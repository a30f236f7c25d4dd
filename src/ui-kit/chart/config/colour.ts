import { ReadError, text } from '@/lib/read';
import { type Codec, orDefault } from './codec';

/** "#rrggbbaa", as canvases take it. Stored as "0xaarrggbb". */
export type Colour = `#${string}`;

export const TRANSPARENT: Colour = '#00000000';
export const BLACK: Colour = '#000000ff';

/** Only the last eight digits count, as in a 32-bit number. */
function fromArgb(hex: string): Colour {
  const argb = hex.toLowerCase().slice(-8).padStart(8, '0');
  return `#${argb.slice(2)}${argb.slice(0, 2)}`;
}

/** "0xff2196f3", "#2196F3" and "2196f3" are one colour; an empty text is none. */
export function readColour(value: unknown): Colour | null {
  if (value === undefined || value === null) return null;
  const given = text(value).trim();
  if (given === '') return null;
  if (given.startsWith('0x')) return /^0x[\da-f]+$/i.test(given) ? fromArgb(given.slice(2)) : null;
  const hex = given.replaceAll('#', '');
  if (!/^[\da-f]+$/i.test(hex)) throw new ReadError('a colour', value);
  return fromArgb(hex.length === 6 ? `ff${hex}` : hex);
}

export const writeColour = (colour: Colour) => `0x${colour.slice(7)}${colour.slice(1, 7)}`;

/** One that can't be made out is not seen. */
export const colour: Codec<Colour> = {
  read: (value) => readColour(text(value)) ?? TRANSPARENT,
  write: writeColour,
};

/** Also when there is none. */
export const colourOr = (fallback: Colour): Codec<Colour> => ({
  read: (value) => readColour(value) ?? fallback,
  write: writeColour,
});

export const blackByDefault = orDefault<Colour>(BLACK, colour);

/** The alpha byte rounds a half up: 0.5 is 80. */
export const withAlpha = (of: Colour, alpha: number): Colour =>
  `#${of.slice(1, 7)}${Math.round(alpha * 255)
    .toString(16)
    .padStart(2, '0')}`;

export const isVisible = (of: Colour | null): of is Colour => of !== null && !of.endsWith('00');
