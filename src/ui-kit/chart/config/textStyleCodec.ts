import { text } from '@/lib/read';
import { type Codec, oneOf, orDefault, record, type ValueOf } from './codec';
import { readColour, writeColour } from './colour';
import { lenientNumber } from './shapeCodecs';

/** Creates a codec for a property that can be null. Unlike `optional`, it also writes the null. */
const nullable = <T>(read: (value: unknown) => T | null, write = (value: T): unknown => value) =>
  ({ read, write: (value) => (value === null ? null : write(value)) }) as Codec<T | null>;

const nullableText = nullable((value) => (value ? text(value) : null));
const nullableNumber = nullable(lenientNumber);

const WEIGHTS = ['w100', 'w200', 'w300', 'w400', 'w500', 'w600', 'w700', 'w800', 'w900'] as const;
type FontWeight = (typeof WEIGHTS)[number];

const fontWeight = orDefault<FontWeight>('w400', {
  read: (value) => (value === 'bold' ? 'w700' : oneOf(WEIGHTS, 'w400').read(value)),
  write: (value) => value,
});

const fontStyle = orDefault('normal', oneOf(['normal', 'italic'], 'normal'));

/** Underlines and other decorations are read, but always saved as `none`. */
const decoration = orDefault('none', {
  ...oneOf(['none', 'underline', 'overline', 'lineThrough'], 'none'),
  write: () => 'none',
});

const decorationStyle = orDefault(
  'solid',
  oneOf(['solid', 'double', 'dotted', 'dashed', 'wavy'], 'solid'),
);

/** `height` is the line height, as a multiple of the font size. */
export const textStyleCodec = record({
  color: nullable(readColour, writeColour),
  fontSize: nullableNumber,
  fontFamily: nullableText,
  fontStyle,
  height: nullableNumber,
  fontWeight,
  textBaseline: orDefault('ideographic', oneOf(['alphabetic', 'ideographic'], 'ideographic')),
  decoration,
  decorationColor: nullable(readColour, writeColour),
  decorationStyle,
});

export type TextStyle = ValueOf<typeof textStyleCodec>;

const PLAIN: TextStyle = {
  color: null,
  fontSize: null,
  fontFamily: null,
  fontStyle: 'normal',
  height: null,
  fontWeight: 'w400',
  textBaseline: 'ideographic',
  decoration: 'none',
  decorationColor: null,
  decorationStyle: 'solid',
};

export const textStyleOf = (attributes: Partial<TextStyle>): TextStyle => ({
  ...PLAIN,
  ...attributes,
});
