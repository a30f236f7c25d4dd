/*
 * Stacks blocks in the rough shape of a page: a heading row, two tiles, three groups of text lines
 * and a row of small blocks. All of them sit in one `Skeleton`, so the page has a single loading
 * status.
 */
import { Skeleton, SkeletonBlock } from './Skeleton';

/**
 * Used at two levels: once for the three groups, and again for the three line widths in each. The
 * strings are also React keys, so they must stay distinct.
 */
const LINES = ['w-full', 'w-3/4', 'w-1/2'];

/** Placeholder for a page whose layout isn't known yet. */
export const PageSkeleton = () => (
  <Skeleton className="space-y-6 p-4">
    <div className="flex items-center gap-4">
      <SkeletonBlock className="h-10 w-25" />
      <div className="flex-1 space-y-2">
        <SkeletonBlock className="h-3 w-full" />
        <SkeletonBlock className="h-3 w-1/2" />
      </div>
    </div>
    <div className="grid grid-cols-2 gap-3">
      <SkeletonBlock className="h-12.5 w-full" />
      <SkeletonBlock className="h-12.5 w-full" />
    </div>
    {LINES.map((group) => (
      <div key={group} className="flex gap-4">
        <div className="flex-1 space-y-2">
          {LINES.map((width) => (
            <SkeletonBlock key={width} className={`h-3 ${width}`} />
          ))}
        </div>
        <SkeletonBlock className="size-10" />
      </div>
    ))}
    <div className="flex gap-3">
      <SkeletonBlock className="h-7 w-15" />
      <SkeletonBlock className="h-7 w-15" />
      <SkeletonBlock className="ms-auto size-7" />
    </div>
  </Skeleton>
);
