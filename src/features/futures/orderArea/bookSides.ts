import { oneOf } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import type { BookSides } from '@/views/trade';

const SIDES: readonly BookSides[] = ['both', 'asks', 'bids'];

const bookSidesSetting = storedSetting<number>('futureCurrentDepthChoose', oneOf(0, 1, 2), 0, {
  of: 'user',
});

export const useBookSides = (): BookSides => SIDES[useStoredSetting(bookSidesSetting)] ?? 'both';

export const chooseBookSides = (sides: BookSides) =>
  void bookSidesSetting.set(SIDES.indexOf(sides));
