import { idOrEmpty } from './lenient';
import { ReadError, type Reader } from './Reader';

/** For what is told apart, and changed, by its id alone. */
export const ownId: Reader<string> = (value) => {
  const id = idOrEmpty(value);
  if (id === '') throw new ReadError('an id', value);
  return id;
};

/** For requests in which the exchange takes an id as a number: the text where that would lose digits. */
export const sentId = (id: string): number | string =>
  String(Number(id)) === id ? Number(id) : id;

/**
 * What tells a record from the others of its list: one that comes without an id goes by its place there. It is
 * never sent, and whatever needs the id is off.
 */
export const keyInList = (id: string | number | null, place: number): string =>
  idOrEmpty(id) || `place ${place}`;

const numberOf = (id: string) => (/^\d+$/.test(id) ? BigInt(id) : -1n);

/** For sorting by ids that count up: the lowest first, whatever their length. */
export function compareIds(one: string, other: string): number {
  const [first, second] = [numberOf(one), numberOf(other)];
  if (first === second) return 0;
  return first < second ? -1 : 1;
}
