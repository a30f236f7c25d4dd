import type { ReactNode } from 'react';

interface FilteredRecordsProps {
  readonly children: ReactNode;
  /** Scrolls by itself. */
  readonly list: ReactNode;
}

/** What the records below are narrowed down to. */
export const FilteredRecords = ({ children, list }: FilteredRecordsProps) => (
  <div className="flex h-full flex-col">
    <div className="flex h-11 shrink-0 items-center gap-4 px-4 max-[359px]:gap-2">{children}</div>
    {list}
  </div>
);
