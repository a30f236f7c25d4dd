import { numberSymbols } from '@/lib/numbers';

export interface PlacedCharacter {
  readonly character: string;
  /** Its distance from the decimal point: the same digit of a longer number keeps it. */
  readonly place: number;
}

export function placesOf(text: string): PlacedCharacter[] {
  const point = text.lastIndexOf(numberSymbols().decimalSeparator);
  const end = point < 0 ? text.length : point;
  return Array.from(text, (character, index) => ({ character, place: index - end }));
}
