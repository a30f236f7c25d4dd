import type { ReactNode } from 'react';

interface FilteredRecordsProps {
  readonly children: ReactNode;
  /** Must handle its own scrolling. */
  readonly list: ReactNode;
}

/** Record list with its filters above. */
export const FilteredRecords = ({ children, list }: FilteredRecordsProps) => (
  <div className="flex h-full flex-col">
    <div className="flex min-h-11 shrink-0 flex-wrap items-center gap-x-4 gap-y-3 px-4 py-1 max-[359px]:gap-x-2">
      {children}
    </div>
    {list}
  </div>
);
