import type { ComponentProps, ReactNode } from 'react';
import { formatSlashedDate } from '@/lib/dates';
import { Card } from '@/ui-kit/Card/Card';
import { PositionSymbolHeader } from '../labels/PositionSymbolHeader';
import { PositionTagRow } from '../labels/PositionTagRow';

interface RecordCardProps extends ComponentProps<typeof PositionTagRow> {
  readonly symbol: string;
  /** Outcome of the order or position: filled, cancelled, closed. */
  readonly state?: ReactNode;
  /** In milliseconds. */
  readonly time?: number | null;
  readonly children: ReactNode;
}

/** Frame for all records of futures trading: contract, side, outcome and time. */
export const RecordCard = ({ symbol, state, time, children, ...tags }: RecordCardProps) => (
  <Card className="space-y-3 p-3">
    <div className="space-y-1">
      <div className="flex items-center justify-between gap-3">
        <PositionSymbolHeader symbol={symbol} />
        <span className="shrink-0 text-12 text-secondary">{state}</span>
      </div>
      <div className="flex flex-wrap items-center justify-between gap-x-2 gap-y-1">
        <PositionTagRow {...tags} />
        {time !== undefined && (
          <time dir="ltr" className="ms-auto shrink-0 text-10 text-tertiary tabular-nums">
            {formatSlashedDate(time)}
          </time>
        )}
      </div>
    </div>
    {children}
  </Card>
);
