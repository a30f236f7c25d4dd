import { oneOf } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';
import type { BookSides } from '@/views/trade';

const SIDES: readonly BookSides[] = ['both', 'asks', 'bids'];

const chosen = storedChoice<number>('futureCurrentDepthChoose', oneOf(0, 1, 2), 0, { of: 'user' });

export const useBookSides = (): BookSides => SIDES[useChoice(chosen)] ?? 'both';

export const chooseBookSides = (sides: BookSides) => void chosen.set(SIDES.indexOf(sides));
