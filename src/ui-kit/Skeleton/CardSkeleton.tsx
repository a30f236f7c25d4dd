import { Skeleton, SkeletonBlock } from './Skeleton';

/** Placeholder for one card with a title and two lines. */
export const CardSkeleton = () => (
  <Skeleton className="px-4 py-4">
    <SkeletonBlock className="h-4 w-full" />
    <SkeletonBlock className="mt-3 h-3 w-full" />
    <SkeletonBlock className="mt-2 h-3 w-full" />
  </Skeleton>
);
