import { Skeleton, SkeletonBlock } from './Skeleton';

/** Placeholder for a page with a large round picture at the top, and a title and a card below. */
export const HeroSkeleton = ({ className = '' }: { className?: string }) => (
  <Skeleton className={`flex flex-col items-center gap-4 pt-4 pb-6 ${className}`}>
    <SkeletonBlock className="size-28 rounded-full" />
    <SkeletonBlock className="h-6 w-44" />
    <SkeletonBlock className="mt-4 h-32 w-full rounded-xl" />
  </Skeleton>
);
