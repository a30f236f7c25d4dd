import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';

export const HomeSkeleton = () => (
  <Skeleton className="space-y-6 pt-4">
    <div className="flex items-end justify-between px-4">
      <div className="space-y-2">
        <SkeletonBlock className="h-4 w-12" />
        <SkeletonBlock className="h-7 w-28" />
      </div>
      <SkeletonBlock className="h-8 w-20" />
    </div>
    <div className="flex justify-center">
      <SkeletonBlock className="aspect-[620/391] w-[82%] rounded-2xl" />
    </div>
    <div className="grid grid-cols-4 gap-3 px-4">
      {repeat(4, <SkeletonBlock className="mx-auto h-10 w-14" />)}
    </div>
    <div className="space-y-5 px-4">
      {repeat(
        5,
        <div className="flex justify-between">
          <SkeletonBlock className="h-8 w-32" />
          <SkeletonBlock className="h-8 w-20" />
        </div>,
      )}
    </div>
  </Skeleton>
);
