import type { ReactNode } from 'react';

interface RecordRowProps {
  readonly name: string;
  readonly detail: ReactNode;
  readonly time: string;
  readonly value: ReactNode;
  readonly children?: ReactNode;
}

/** Row about an invited friend, with the name at the start and `value` at the end. */
export const RecordRow = ({ name, detail, time, value, children }: RecordRowProps) => (
  <div className="space-y-1 border-b px-4 py-3.5 text-12 text-secondary tabular-nums">
    <div className="flex items-baseline justify-between gap-4 text-14 text-primary">
      <bdi className="wrap-anywhere min-w-0 font-medium">{name}</bdi>
      <span className="shrink-0">{value}</span>
    </div>
    <div className="flex justify-between gap-4">
      <bdi>{time}</bdi>
      <bdi>{detail}</bdi>
    </div>
    {children}
  </div>
);
