import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

/** Positions, lead traders and the like: who or what, two rows of values, a button. */
export const CardListSkeleton = ({ cards = 3 }: { cards?: number }) => (
  <Skeleton className="space-y-6 px-4 py-3">
    {repeat(
      cards,
      <div className="space-y-4">
        <div className="flex items-center gap-2">
          <SkeletonBlock className="size-6.5 rounded-full" />
          <SkeletonBlock className="h-4 w-24" />
          <SkeletonBlock className="h-4 w-9" />
          <SkeletonBlock className="ms-auto h-3 w-14" />
        </div>
        {['w-24', 'w-16'].map((width) => (
          <div key={width} className="flex justify-between">
            <div className="space-y-1.5">
              <SkeletonBlock className="h-2.5 w-14" />
              <SkeletonBlock className={`h-3.5 ${width}`} />
            </div>
            <div className="flex flex-col items-end gap-1.5">
              <SkeletonBlock className="h-2.5 w-10" />
              <SkeletonBlock className={`h-3.5 ${width}`} />
            </div>
          </div>
        ))}
        <SkeletonBlock className="h-9 w-full rounded-[10px]" />
      </div>,
    )}
  </Skeleton>
);
