import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';

const Chart = () => (
  <div className="space-y-3 pt-8">
    <SkeletonBlock className="h-4 w-30" />
    <SkeletonBlock className="h-5 w-40" />
    <SkeletonBlock className="h-40 w-full rounded-lg" />
  </div>
);

const Header = () => (
  <>
    <SkeletonBlock className="h-3 w-20" />
    <SkeletonBlock className="mt-3 h-8 w-50" />
    <div className="grid grid-cols-3 gap-4 pt-6">
      {repeat(3, <SkeletonBlock className="h-12 w-full" />)}
    </div>
  </>
);

export const ProfitHeaderSkeleton = () => (
  <Skeleton className="px-4 pt-5">
    <Header />
  </Skeleton>
);

export const ProfitSkeleton = () => (
  <Skeleton className="px-4 pt-5">
    <Header />
    <div className="flex gap-2 pt-8">{repeat(3, <SkeletonBlock className="h-8 w-16" />)}</div>
    <Chart />
    <Chart />
    <div className="grid grid-cols-7 gap-1 pt-8">
      {repeat(35, <SkeletonBlock className="h-12 w-full rounded-md" />)}
    </div>
  </Skeleton>
);
