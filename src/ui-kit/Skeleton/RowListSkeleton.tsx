import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

/** Placeholder for a list of rows, each with a name and two numbers. */
export const RowListSkeleton = ({ rows = 8 }: { rows?: number }) => (
  <Skeleton>
    {repeat(
      rows,
      <div className="flex items-center gap-4 px-4 py-3.5 min-[360px]:gap-10">
        <SkeletonBlock className="h-7 w-25" />
        <SkeletonBlock className="ms-auto h-7 w-18" />
        <SkeletonBlock className="h-7 w-18" />
      </div>,
    )}
  </Skeleton>
);
