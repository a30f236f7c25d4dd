import type { ReactNode } from 'react';
import { formatDate } from '@/lib/dates';
import { SymbolName } from '@/views/market';

interface RecordTitleProps {
  readonly symbol: string;
  /** In milliseconds; 0 when unknown. */
  readonly time: number;
  /** Side and type. */
  readonly tags: ReactNode;
}

/** The first line of a card: what was traded, how and when. */
export const RecordTitle = ({ symbol, time, tags }: RecordTitleProps) => (
  <div className="flex items-center gap-1">
    <SymbolName market="spot" symbol={symbol} className="me-1 text-14" />
    <span className="flex shrink-0 gap-1">{tags}</span>
    <time dir="ltr" className="ms-auto shrink-0 text-11 text-secondary tabular-nums">
      {time ? formatDate(time) : '--'}
    </time>
  </div>
);
