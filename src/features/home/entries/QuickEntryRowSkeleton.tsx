import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';

/** As high as `QuickEntryRow`, so that the content below doesn't jump. */
export const QuickEntryRowSkeleton = () => (
  <Skeleton className="entry-row">
    {repeat(
      5,
      <span className="entry-tile">
        <SkeletonBlock className="size-12 rounded-[14px]" />
        <SkeletonBlock className="mt-2 h-3 w-11" />
      </span>,
    )}
  </Skeleton>
);
