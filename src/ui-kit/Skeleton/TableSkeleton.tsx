import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

/** Placeholder for a table of small numbers. */
export const TableSkeleton = ({ rows = 4 }: { rows?: number }) => (
  <Skeleton className="space-y-3 py-2.5">
    {repeat(
      rows,
      <div className="flex gap-2.5">
        <SkeletonBlock className="h-4 w-6" />
        <SkeletonBlock className="h-4 w-25" />
        <SkeletonBlock className="me-auto h-4 w-10" />
        {repeat(3, <SkeletonBlock className="h-4 w-6" />)}
      </div>,
    )}
  </Skeleton>
);
