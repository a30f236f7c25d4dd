/*
 * Checks stored data of unknown shape and turns it into drawings. Small readers return a value or
 * throw a `ReadError`, and `readDrawing` combines them, then compares the points with what the
 * tool needs. Errors are caught per entry, so one bad drawing doesn't cost the others.
 */
import { list, optional, ReadError, type Reader, record, text } from '@/lib/read';
import { describeError, log } from '@/platform/log';
import type { Colour } from '../config/colour';
import { tools } from './tools/tools';
import type { Drawing } from './types';

/**
 * `Number.isFinite` doesn't convert, so the string '5' is rejected, like `NaN` and infinity.
 */
const number: Reader<number> = (value) => {
  if (Number.isFinite(value)) return value as number;
  throw new ReadError('a number', value);
};

const colour: Reader<Colour> = (value) => {
  if (typeof value === 'string' && /^#[\da-f]{8}$/i.test(value)) return value as Colour;
  throw new ReadError('a colour', value);
};

type StoredTool = keyof typeof tools;

const tool: Reader<StoredTool> = (value) => {
  // `hasOwn` rejects inherited names such as `toString`, which `in` would accept.
  if (typeof value === 'string' && Object.hasOwn(tools, value)) return value as StoredTool;
  throw new ReadError('a drawing tool', value);
};

const readFields = record({
  id: text,
  tool,
  points: list(record({ time: number, price: number })),
  place: optional(record({ x: number, y: number })),
  style: record({ colour, width: number }),
  text: optional(text),
});

const readDrawing: Reader<Drawing> = (value) => {
  const { place, text, ...drawing } = readFields(value);
  const { points, staysOnScreen } = tools[drawing.tool];
  const { length } = drawing.points;
  // A tool with two points rejects one or three; an infinite count accepts one or more. With
  // `staysOnScreen` only the place counts.
  const isComplete = staysOnScreen
    ? place !== null
    : length > 0 && (length === points || points === Number.POSITIVE_INFINITY);
  if (!isComplete) throw new ReadError('all points of a drawing', value);
  // Leaves out absent fields instead of storing null.
  return { ...drawing, ...(place && { place }), ...(text !== null && { text }) };
};

/** Reads stored drawings. Skips those that are invalid or whose tool no longer exists. */
export function readDrawings(stored: unknown): Drawing[] {
  if (!Array.isArray(stored)) return [];
  return stored.flatMap((value) => {
    try {
      return [readDrawing(value)];
    } catch (error) {
      log.warning(`Reading a stored drawing failed: ${describeError(error)}`);
      return [];
    }
  });
}
