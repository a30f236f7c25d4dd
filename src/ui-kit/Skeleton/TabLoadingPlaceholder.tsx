import type { ReactNode } from 'react';
import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

/** For a part of a page that has not been opened yet: its title, and two columns to come. */
export const TabLoadingPlaceholder = ({ title }: { title: ReactNode }) => (
  <div className="p-4">
    <p className="mb-4 font-medium text-14 text-secondary">{title}</p>
    <Skeleton className="grid grid-cols-2 gap-x-3 gap-y-2.5">
      {repeat(10, <SkeletonBlock className="h-8 w-full rounded-lg" />)}
    </Skeleton>
  </div>
);
