/*
 * Draws the placeholders for the profit page while its statistics and charts load; their outlines
 * follow the later content, with three columns in the header and two charts below each other.
 */
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';

const Chart = () => (
  <div className="space-y-3 pt-8">
    <SkeletonBlock className="h-4 w-30" />
    <SkeletonBlock className="h-5 w-40" />
    <SkeletonBlock className="h-40 w-full rounded-lg" />
  </div>
);

export const ProfitHeaderSkeleton = () => (
  <Skeleton className="px-4 pt-5">
    <SkeletonBlock className="h-3 w-20" />
    <SkeletonBlock className="mt-3 h-8 w-50" />
    <div className="grid grid-cols-3 gap-4 pt-6">
      {repeat(3, <SkeletonBlock className="h-12 w-full" />)}
    </div>
  </Skeleton>
);

export const ProfitChartsSkeleton = () => (
  <Skeleton className="px-4">
    <Chart />
    <Chart />
  </Skeleton>
);
