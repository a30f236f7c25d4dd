import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

/** A titled group of cards, two in a row. */
export const CardGridSkeleton = ({ cards = 4 }: { cards?: number }) => (
  <Skeleton className="px-4 pt-4">
    <SkeletonBlock className="h-4 w-15" />
    <div className="mt-4 grid grid-cols-2 gap-3">
      {repeat(
        cards,
        <div className="flex aspect-[1.725] items-center justify-between rounded-xl border px-3 py-4">
          <div className="flex h-full flex-col justify-between">
            <SkeletonBlock className="h-3 w-15" />
            <SkeletonBlock className="h-4 w-20" />
            <SkeletonBlock className="h-2.5 w-10" />
          </div>
          <SkeletonBlock className="size-2.5 rounded-full" />
        </div>,
      )}
    </div>
  </Skeleton>
);
