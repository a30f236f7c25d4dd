import { useRef } from 'react';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openQuickMenu } from '../quickMenu/openQuickMenu';
import { MarketRowContent, type MarketRowLook } from './MarketRowContent';
import { useRowLook } from './rowLook';

/** For lists that draw what is in view: `<VirtualList {...marketRowSize} … />`. */
export const marketRowSize = { rowHeight: 60, isExact: true };

interface MarketRowProps extends MarketRowLook {
  readonly onClick: () => void;
}

/** One symbol and what it does at this moment. A finger that stays opens its menu. */
export function MarketRow({ onClick, ...look }: MarketRowProps) {
  const row = useRef<HTMLButtonElement>(null);
  const hasSign = useRowLook() === 1;
  return (
    <PressableSurface
      ref={row}
      onClick={onClick}
      onLongPress={() => row.current && openQuickMenu(look, row.current)}
      className="flex h-[60px] w-full items-center gap-3 px-4 text-start"
    >
      <MarketRowContent {...look} hasSign={hasSign} />
    </PressableSurface>
  );
}
