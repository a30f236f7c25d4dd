import type { ComponentProps } from 'react';
import { SymbolName } from '@/views/markets';
import { PositionTagRow } from './PositionTagRow';

interface PositionTitleRowProps extends ComponentProps<typeof PositionTagRow> {
  readonly symbol: string;
}

/** All that names a position, on one line where there is room for it. */
export const PositionTitleRow = ({ symbol, ...tags }: PositionTitleRowProps) => (
  <div className="flex min-w-0 flex-wrap items-center gap-1">
    <SymbolName badges market="future" symbol={symbol} className="text-16" />
    <PositionTagRow {...tags} />
  </div>
);
