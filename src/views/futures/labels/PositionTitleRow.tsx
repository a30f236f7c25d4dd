import type { ComponentProps } from 'react';
import { SymbolName } from '@/views/markets';
import { PositionTagRow } from './PositionTagRow';

interface PositionTitleRowProps extends ComponentProps<typeof PositionTagRow> {
  readonly symbol: string;
}

/**
 * Contract, side, margin mode and leverage of a position, on a single line if there is enough
 * space.
 */
export const PositionTitleRow = ({ symbol, ...tags }: PositionTitleRowProps) => (
  <div className="flex min-w-0 flex-wrap items-center gap-1">
    <SymbolName badges market="future" symbol={symbol} className="text-16" />
    <PositionTagRow {...tags} />
  </div>
);
