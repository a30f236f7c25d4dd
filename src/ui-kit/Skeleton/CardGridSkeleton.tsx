import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

/** Placeholder for cards in two columns, each with a picture, three lines and a button. */
export const CardGridSkeleton = ({ cards = 4 }: { cards?: number }) => (
  <Skeleton className="grid grid-cols-2 gap-3">
    {repeat(
      cards,
      <div className="space-y-2.5 rounded-xl bg-surface p-3">
        <SkeletonBlock className="h-20 w-full rounded-lg" />
        <SkeletonBlock className="h-4 w-20" />
        <SkeletonBlock className="h-3 w-24" />
        <SkeletonBlock className="h-3 w-16" />
        <SkeletonBlock className="h-8 w-full rounded-lg" />
      </div>,
    )}
  </Skeleton>
);
