/*
 * Wraps the content of a market row in a button that reacts to a tap and to a long press. The
 * options of the row go unchanged both to its content and to the menu, so the two describe the
 * same symbol. The height of 60 pixels is stated twice, for virtual lists and in the class name,
 * and both have to change together.
 */
import { useRef } from 'react';
import { useStoredSetting } from '@/platform/storage';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openQuickMenu } from '../quickMenu/openQuickMenu';
import { MarketRowContent, type MarketRowOptions } from './MarketRowContent';
import { rowIconSetting } from './rowIconSetting';

/** Row size for virtual lists: `<VirtualList {...marketRowSize} … />`. */
export const marketRowSize = { rowHeight: 60, hasExactRowHeight: true };

interface MarketRowProps extends MarketRowOptions {
  readonly onClick: () => void;
}

/** Row of a symbol with its live price. A long press opens its menu. */
export function MarketRow({ onClick, ...rowOptions }: MarketRowProps) {
  // The menu measures this button to appear exactly over it.
  const row = useRef<HTMLButtonElement>(null);
  const showsIcon = useStoredSetting(rowIconSetting) === 1;
  return (
    <PressableSurface
      ref={row}
      onClick={onClick}
      onLongPress={() => row.current && openQuickMenu(rowOptions, row.current)}
      className="-outline-offset-2 flex h-[60px] w-full items-center gap-2 px-4 text-start min-[360px]:gap-3"
    >
      <MarketRowContent {...rowOptions} showsIcon={showsIcon} />
    </PressableSurface>
  );
}
